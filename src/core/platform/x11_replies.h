#pragma once

#include <QByteArray>

#include <cstdlib>
#include <memory>
#include <xcb/xcb.h>

// Returns a pointer that frees the reply, because XCB leaves that to its caller.
template <class Reply>
auto owned(Reply* reply)
{
    const auto release = [](Reply* pointer) { std::free(pointer); };
    return std::unique_ptr<Reply, decltype(release)>(reply);
}

// Returns 0 if no program has used the name yet.
inline quint32 x11Atom(xcb_connection_t* display, const char* name)
{
    const auto reply = owned(xcb_intern_atom_reply(
        display, xcb_intern_atom(display, true, quint16(qstrlen(name)), name), nullptr));
    return reply ? reply->atom : 0;
}

// Empty if the window doesn't have the property.
inline QByteArray x11Property(xcb_connection_t* display, quint32 window, const char* name)
{
    const auto reply = owned(xcb_get_property_reply(display,
        xcb_get_property(
            display, false, window, x11Atom(display, name), XCB_GET_PROPERTY_TYPE_ANY, 0, 4096),
        nullptr));
    if (!reply)
        return {};
    return {static_cast<const char*>(xcb_get_property_value(reply.get())),
        xcb_get_property_value_length(reply.get())};
}
