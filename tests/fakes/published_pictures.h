#pragma once

#include <QByteArray>

#undef signals // GLib uses this name
#include <gst/gst.h>

// Publishes pictures in PipeWire, as cameras and desktops do. `source` is the beginning of a
// GStreamer pipeline, and `properties` describe the node, such as "node.name=window".
inline GstElement* publishPictures(const QByteArray& source, const QByteArray& properties)
{
    // PipeWire 1.4 can crash if its sink still has the last picture when it ends.
    const QByteArray description = source
        + " ! pipewiresink mode=provide enable-last-sample=false stream-properties=\"p,"
        + properties + '"';
    auto* pipeline = gst_parse_launch(description.constData(), nullptr);
    gst_element_set_state(pipeline, GST_STATE_PLAYING);
    return pipeline;
}

inline void withdrawPictures(GstElement* pipeline)
{
    gst_element_set_state(pipeline, GST_STATE_NULL);
    gst_object_unref(pipeline);
}
