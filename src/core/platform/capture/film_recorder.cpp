#include "core/platform/capture/film_recorder.h"

#include "core/log/log.h"
#include "core/platform/capture/gstreamer_pictures.h"

#include <QDateTime>
#include <QTemporaryFile>
#include <QThreadPool>

#include <gst/app/gstappsrc.h>

#include <atomic>

using namespace Qt::StringLiterals;

// Calls that wait for sound servers and encoders are made in this thread.
static QThreadPool& filmThread()
{
    static auto* const thread = new QThreadPool;
    thread->setMaxThreadCount(1);
    return *thread;
}

struct FilmRecorder::Film {
    GStreamerLink<FilmRecorder> link;
    std::shared_ptr<QTemporaryFile> file; // without a name, if the file system supports that
    GstElement* pipeline = nullptr;
    GstElement* pictures = nullptr;
    GstElement* microphone = nullptr;
    GstClockTime latestPicture = 0;
    std::atomic_bool isOpen = false;

    QString path() const { return u"/proc/self/fd/%1"_s.arg(file->handle()); }

    void start(QSize size);
    void finish() const;
    void take(GstMessage* message);

    // Calls `action` in the recorder's thread, unless the film has been dropped meanwhile.
    void tell(const std::function<void(FilmRecorder*)>& action)
    {
        link.tell([this, action](FilmRecorder* recorder) {
            if (recorder->m_film.get() == this)
                action(recorder);
        });
    }

    ~Film()
    {
        if (pipeline)
            gst_element_set_state(pipeline, GST_STATE_NULL);
        gst_clear_object(&pictures);
        gst_clear_object(&microphone);
        gst_clear_object(&pipeline);
    }
};

void FilmRecorder::Film::take(GstMessage* message)
{
    if (GST_MESSAGE_TYPE(message) == GST_MESSAGE_EOS)
        return tell([](FilmRecorder* recorder) {
            const QString name
                = u"VID_%1.mp4"_s.arg(QDateTime::currentDateTime().toString(u"yyyyMMdd_HHmmss"_s));
            const PlatformAbstractFile film{name, recorder->m_film->path(), recorder->m_film->file};
            recorder->stop();
            Q_EMIT recorder->finished(film);
        });
    if (GST_MESSAGE_TYPE(message) != GST_MESSAGE_ERROR)
        return;
    const QString reason = failureOf(message);
    const bool isMicrophone = GST_MESSAGE_SRC(message) == GST_OBJECT(microphone);
    tell([reason, isMicrophone](FilmRecorder* recorder) {
        logError(u"The recording has failed: "_s + reason);
        recorder->stop();
        if (isMicrophone)
            Q_EMIT recorder->microphoneRefused();
        else
            Q_EMIT recorder->failed();
    });
}

// In an MP4 file each picture must be later than the one before. But the microphone's clock, which
// sets the times, can stand still.
static GstPadProbeReturn ensureLaterTime(GstPad*, GstPadProbeInfo* probe, void* previous)
{
    auto* picture = GST_PAD_PROBE_INFO_BUFFER(probe);
    auto& time = *static_cast<GstClockTime*>(previous);
    time = std::max(GST_BUFFER_PTS(picture), time + GST_MSECOND);
    GST_BUFFER_PTS(picture) = time;
    return GST_PAD_PROBE_OK;
}

void FilmRecorder::Film::start(QSize size)
{
    gst_init(nullptr, nullptr);
    const auto description
        = u"appsrc name=pictures is-live=true do-timestamp=true format=time max-buffers=3 "
          "leaky-type=downstream caps=\"video/x-raw,format=BGRx,width=%1,height=%2,"
          "framerate=30/1\" ! videoconvert ! openh264enc bitrate=2500000 complexity=low ! "
          "h264parse ! queue ! film. "
          "pulsesrc name=microphone ! audioconvert ! audioresample ! voaacenc ! aacparse ! "
          "queue ! film. "
          "mp4mux name=film ! filesink location=%3"_s.arg(size.width())
              .arg(size.height())
              .arg(path());
    const auto created = createPipeline(description);
    if (!created)
        return tell([reason = created.error()](FilmRecorder* recorder) {
            logError(u"The recording has failed: "_s + reason);
            recorder->stop();
            Q_EMIT recorder->failed();
        });
    pipeline = *created;
    pictures = gst_bin_get_by_name(GST_BIN(pipeline), "pictures");
    microphone = gst_bin_get_by_name(GST_BIN(pipeline), "microphone");
    followMessages(gst_element_get_bus(pipeline), [this](GstMessage* message) { take(message); });

    auto* taken = gst_element_get_static_pad(pictures, "src");
    gst_pad_add_probe(taken, GST_PAD_PROBE_TYPE_BUFFER, ensureLaterTime, &latestPicture, nullptr);
    gst_object_unref(taken);

    // Without a microphone the sound server records the output of the speakers.
    const auto onFirstSound = [](GstPad*, GstPadProbeInfo*, void* data) {
        auto* film = static_cast<Film*>(data);
        gchar* device = nullptr;
        g_object_get(film->microphone, "current-device", &device, nullptr);
        if (QByteArrayView(device).endsWith(".monitor"))
            film->tell([](FilmRecorder* recorder) {
                recorder->stop();
                Q_EMIT recorder->microphoneRefused();
            });
        g_free(device);
        return GST_PAD_PROBE_REMOVE;
    };
    auto* sounds = gst_element_get_static_pad(microphone, "src");
    gst_pad_add_probe(sounds, GST_PAD_PROBE_TYPE_BUFFER, onFirstSound, this, nullptr);
    gst_object_unref(sounds);

    isOpen = gst_element_set_state(pipeline, GST_STATE_PLAYING) != GST_STATE_CHANGE_FAILURE;
}

void FilmRecorder::Film::finish() const
{
    if (!isOpen)
        return; // the failure has been reported
    gst_app_src_end_of_stream(GST_APP_SRC(pictures));
    gst_element_send_event(microphone, gst_event_new_eos());
}

void FilmRecorder::start(const QString& folder, QSize size)
{
    stop();
    m_hasBegun = false;
    const auto file = std::make_shared<QTemporaryFile>(folder + u"/film"_s);
    const bool isWritable = file->open();
    m_film.reset(new Film{.link = GStreamerLink<FilmRecorder>(this), .file = file});
    if (isWritable)
        filmThread().start([film = m_film, size] { film->start(size); });
    else
        m_film->tell([](FilmRecorder* recorder) {
            recorder->stop();
            Q_EMIT recorder->failed();
        });
}

// The pixels aren't copied: the buffer keeps a reference to them until they are encoded.
void FilmRecorder::add(const QImage& picture)
{
    if (!m_film || !m_film->isOpen)
        return;
    auto* kept = new QImage(picture);
    const auto size = gsize(kept->sizeInBytes());
    auto* buffer = gst_buffer_new_wrapped_full(GST_MEMORY_FLAG_READONLY,
        const_cast<uchar*>(kept->constBits()), size, 0, size, kept,
        [](void* data) { delete static_cast<QImage*>(data); });
    gst_app_src_push_buffer(GST_APP_SRC(m_film->pictures), buffer);
    if (!std::exchange(m_hasBegun, true))
        Q_EMIT begun();
}

void FilmRecorder::finish()
{
    if (m_film)
        filmThread().start([film = m_film] { film->finish(); });
}

void FilmRecorder::stop()
{
    if (!m_film)
        return;
    m_film->link.cut();
    filmThread().start([film = std::move(m_film)] { });
}
