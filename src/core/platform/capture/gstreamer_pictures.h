#pragma once

#include <QImage>
#include <QObject>

#ifndef Q_MOC_RUN
#include <functional>
#include <mutex>
#endif

#undef signals // a name of GLib's
#include <gst/app/gstappsink.h>
#include <gst/video/video.h>

// Gives each picture that reaches the sink, in BGRx, to `take`, on a thread of GStreamer's. It
// stays where GStreamer has put it.
void takePictures(GstAppSink* sink, std::function<void(const QImage&)> take);

// Pictures that are shorter than their format says don't reach this element, which would show
// memory of ours in their place.
void dropBrokenPictures(GstElement* receiver);

// Calls `handler` on one of GStreamer's threads. Takes over the reference to the bus.
void followMessages(GstBus* messages, std::function<void(GstMessage*)> handler);

// What a message of the type GST_MESSAGE_ERROR says.
QString failureOf(GstMessage* message);

// The way from GStreamer's threads to an object that may be gone.
template <class Receiver>
class GStreamerLink {
public:
    explicit GStreamerLink(Receiver* receiver)
        : m_receiver(receiver)
    {
    }

    void tell(const std::function<void(Receiver*)>& news)
    {
        const std::scoped_lock lock(m_mutex);
        if (m_receiver)
            QMetaObject::invokeMethod(
                m_receiver, [receiver = m_receiver, news] { news(receiver); },
                Qt::QueuedConnection);
    }

    void cut()
    {
        const std::scoped_lock lock(m_mutex);
        m_receiver = nullptr;
    }

private:
    std::mutex m_mutex;
    Receiver* m_receiver;
};
