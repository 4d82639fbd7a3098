#pragma once

#include <QImage>

#ifndef Q_MOC_RUN
#include <functional>
#endif

#undef signals // a name of GLib's
#include <gst/app/gstappsink.h>

// Gives each picture that reaches the sink, in BGRx, to `take`, on a thread of GStreamer's. It
// stays where GStreamer has put it.
void takePictures(GstAppSink* sink, std::function<void(const QImage&)> take);
