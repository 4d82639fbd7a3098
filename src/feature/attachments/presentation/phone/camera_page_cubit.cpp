/*
 * Runs the camera page from the first picture to the upload. start() opens the camera, whose
 * pictures arrive in showPicture(), and capture() either encodes the latest one as a photo or
 * starts and finishes the recorder. Both ways end in send(), which uploads the file and emits
 * done(). Failures go through fail(), which turns everything off until capture() opens the camera
 * again.
 */
#include "feature/attachments/presentation/phone/camera_page_cubit.h"

#include "core/async/background.h"
#include "core/di/service_container.h"
#include "core/platform/desktop/out_of_sight.h"

#include <QBuffer>

using namespace Qt::StringLiterals;

static constexpr QSize photoSize(1920, 1080);
static constexpr QSize filmSize(1280, 720); // phones encode it during the recording

// How long to wait for a camera: the list of cameras may be incomplete at first.
static constexpr std::chrono::seconds cameraSearch(3);

CameraPageCubit::CameraPageCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_uploads(services().resolve<AttachmentUploadService>())
    , m_folders(services().resolve<KnownFolders>())
    , m_clock(services().resolve<Clock>())
{
    // A camera that appears late is opened here, but after a failure the user has to call
    // capture() first.
    connect(&m_camera, &Camera::devicesChanged, this, [this] {
        if (!m_isStarted && !state().hasFailed)
            openCamera();
    });
    connect(&m_camera, &Camera::pictureTaken, this, &CameraPageCubit::showPicture);
    connect(&m_camera, &Camera::failed, this, [this] {
        if (!m_isStarted)
            return;
        // Must be read before fail(), which resets the state. A camera that never delivered a
        // picture counts as refused access.
        const bool hasWorked = state().isOpen();
        fail();
        if (!hasWorked)
            Q_EMIT accessDenied();
    });
    connect(&m_recorder, &FilmRecorder::begun, this, [this] {
        change([](auto& next) {
            next.isBusy = false;
            next.isRecording = true;
        });
    });
    connect(&m_recorder, &FilmRecorder::finished, this, &CameraPageCubit::send);
    connect(&m_recorder, &FilmRecorder::failed, this, &CameraPageCubit::fail);
    connect(&m_recorder, &FilmRecorder::microphoneRefused, this, [this] {
        fail();
        Q_EMIT accessDenied();
    });
}

void CameraPageCubit::start(const Interlocutor& chat, bool isFilm)
{
    m_chat = chat;
    m_isFilm = isFilm;
    openCamera();
    m_outOfSight
        = whenOutOfSight(*services().resolve<DesktopWindowService>(), m_clock, [this] { leave(); });
}

// The camera must not stay on when the user has left the program.
void CameraPageCubit::leave()
{
    // Also read before fail() resets it. After an interrupted film the page stays open and shows
    // the failure; otherwise it can close.
    const bool isFilming = m_isFilm && (state().isRecording || state().isBusy);
    fail();
    if (!isFilming)
        Q_EMIT done();
}

void CameraPageCubit::openCamera()
{
    const auto cameras = m_camera.devices();
    const CameraDevice* back = findCamera(cameras, {}, CameraSide::back);
    m_isStarted
        = back && m_camera.start(back->id, m_isFilm ? filmSize : photoSize, PictureShape::whole);
    // An opened camera cancels the timeout. Each attempt without one starts the three seconds
    // again.
    m_timeout = m_isStarted ? Subscription() : m_clock->after(cameraSearch, [this] {
        fail();
        Q_EMIT accessDenied();
    });
}

void CameraPageCubit::showPicture(const QImage& picture)
{
    // A picture that arrives after fail() would make the state look open again.
    if (!m_isStarted)
        return;
    m_latest = picture;
    if (m_isFilm)
        m_recorder.add(picture);
    change([&](auto& next) { next.pictureSize = picture.size(); });
    Q_EMIT pictureTaken(picture);
}

void CameraPageCubit::capture()
{
    if (state().isBusy)
        return;
    if (!m_isStarted) {
        // Clears hasFailed, so that devicesChanged may open a camera again too.
        emit({});
        return openCamera();
    }
    // From here on m_latest holds a picture of this camera session, whose size the recorder needs.
    if (!state().isOpen())
        return;
    change([](auto& next) {
        next.isBusy = true;
        next.hasFailed = false;
    });
    if (!m_isFilm)
        takePhoto();
    else if (state().isRecording)
        m_recorder.finish();
    else
        m_recorder.start(m_folders->cache, m_latest.size());
}

void CameraPageCubit::takePhoto()
{
    // The capture keeps its own image, so pictures that arrive during the encoding don't change
    // the photo.
    auto photo = runInBackground([picture = m_latest] {
        QByteArray bytes;
        QBuffer file(&bytes);
        picture.save(&file, "JPEG", 95);
        return bytes;
    });
    deliver(std::move(photo), this, [this](const QByteArray& bytes) {
        if (bytes.isEmpty())
            return fail();
        const QString time = QDateTime::currentDateTime().toString(u"yyyyMMdd_HHmmss"_s);
        send({u"IMG_%1.jpg"_s.arg(time), bytes});
    });
}

void CameraPageCubit::send(const PlatformAbstractFile& file)
{
    std::ignore = m_uploads->uploadAndSendAttachment(file, m_chat);
    Q_EMIT done();
}

// Turns the camera off and deletes the unfinished recording. capture() turns it on again.
void CameraPageCubit::fail()
{
    m_isStarted = false;
    m_timeout = {};
    m_camera.stop();
    m_recorder.stop();
    // Fields that aren't named return to their defaults, so isOpen() is false until a new picture
    // arrives.
    emit({.hasFailed = true});
}
