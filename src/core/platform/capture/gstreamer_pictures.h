#pragma once

#include <QImage>
#include <QObject>

#ifndef Q_MOC_RUN
#include <expected>
#include <functional>
#include <memory>
#include <mutex>
#endif

#undef signals // GLib uses this name
#include <gst/app/gstappsink.h>
#include <gst/video/video.h>

// Returns the reason if the pipeline can't be created, for example because a plugin is missing.
std::expected<GstElement*, QString> createPipeline(const QString& description);

// Calls `take` with each picture that reaches the sink, in one of GStreamer's threads. The pictures
// must have the format BGRx. They share GStreamer's memory.
void takePictures(GstAppSink* sink, std::function<void(const QImage&)> take);

// Drops pictures with fewer bytes than their format requires. Otherwise `receiver` would read the
// memory after them and show it.
void dropBrokenPictures(GstElement* receiver);

// Calls `handler` in one of GStreamer's threads. Takes ownership of `messages`.
void followMessages(GstBus* messages, std::function<void(GstMessage*)> handler);

// Returns the text of a GST_MESSAGE_ERROR.
QString failureOf(GstMessage* message);

// Lets GStreamer's threads call functions of an object in its own thread. The object calls cut()
// before it is deleted. After that, pending calls are dropped.
template <class Receiver>
class GStreamerLink {
public:
    explicit GStreamerLink(Receiver* receiver)
        : m_receiver(std::make_shared<Receiver*>(receiver))
    {
    }

    void tell(const std::function<void(Receiver*)>& action)
    {
        const std::scoped_lock lock(m_mutex);
        const auto call = [receiver = m_receiver, action] {
            if (*receiver)
                action(*receiver);
        };
        if (*m_receiver)
            QMetaObject::invokeMethod(*m_receiver, call, Qt::QueuedConnection);
    }

    void cut()
    {
        const std::scoped_lock lock(m_mutex);
        *m_receiver = nullptr;
    }

private:
    std::mutex m_mutex;
    std::shared_ptr<Receiver*> m_receiver;
};
