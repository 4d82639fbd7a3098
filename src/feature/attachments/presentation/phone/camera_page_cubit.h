#pragma once

#include "core/async/clock.h"
#include "core/platform/capture/camera.h"
#include "core/platform/capture/film_recorder.h"
#include "core/platform/files/known_folders.h"
#include "core/state/state_holder.h"
#include "feature/attachments/domain/attachment_uploads.h"

#include <QtQml/qqmlregistration.h>

struct CameraPageState {
    Q_GADGET
    QML_VALUE_TYPE(cameraPageState)
    Q_PROPERTY(QSize pictureSize MEMBER pictureSize)
    Q_PROPERTY(bool isOpen READ isOpen)
    Q_PROPERTY(bool isBusy MEMBER isBusy)
    Q_PROPERTY(bool isRecording MEMBER isRecording)
    Q_PROPERTY(bool hasFailed MEMBER hasFailed)

public:
    QSize pictureSize = {}; // invalid until the camera delivers pictures
    bool isBusy = false; // taking a photo, starting or ending a film
    bool isRecording = false;
    bool hasFailed = false; // the camera, or the last photo or film

    bool isOpen() const { return pictureSize.isValid(); }

    bool operator==(const CameraPageState&) const = default;
};

// Takes a photo or a film with the phone's back camera. Sends it to the chat that was passed to
// start(), even if another chat is open by then.
class CameraPageCubit : public StateHolder<CameraPageState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(CameraPageState state READ state NOTIFY stateChanged)

public:
    explicit CameraPageCubit(QObject* parent = nullptr);

    // Must be called once, before capture().
    Q_INVOKABLE void start(const Interlocutor& chat, bool isFilm);

    // Takes the photo, or starts or finishes the film. After a failure it turns the camera on
    // again.
    Q_INVOKABLE void capture();

Q_SIGNALS:
    void pictureTaken(const QImage& picture);
    void done(); // the page can close
    void accessDenied(); // to the camera or, for a film, to the microphone

private:
    void openCamera();
    void showPicture(const QImage& picture);
    void takePhoto();
    void send(const PlatformAbstractFile& file);
    void leave();
    void fail();

    std::shared_ptr<AttachmentUploadService> m_uploads;
    std::shared_ptr<KnownFolders> m_folders;
    std::shared_ptr<Clock> m_clock;
    Interlocutor m_chat;
    bool m_isFilm = false;
    Camera m_camera;
    bool m_isStarted = false; // whether the camera is on
    QImage m_latest;
    FilmRecorder m_recorder;
    Subscription m_timeout;
    Subscription m_outOfSight;
};
