#pragma once

#include <QtGlobal>

#undef signals // GLib uses this name
#include <gst/gst.h>

// While this object exists, GStreamer can't create `element`.
class MissingPlugin {
public:
    explicit MissingPlugin(const char* element)
        : m_feature(gst_registry_lookup_feature(gst_registry_get(), element))
    {
        gst_registry_remove_feature(gst_registry_get(), m_feature);
    }
    ~MissingPlugin() { gst_registry_add_feature(gst_registry_get(), m_feature); }
    Q_DISABLE_COPY_MOVE(MissingPlugin)

private:
    GstPluginFeature* m_feature;
};
