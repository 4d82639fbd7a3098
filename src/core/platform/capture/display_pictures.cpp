#include "core/platform/capture/display_pictures.h"

#include "core/platform/x11_replies.h"

#include <QPainter>

#include <algorithm>
#include <sys/mman.h>
#include <unistd.h>
#include <xcb/composite.h>
#include <xcb/shm.h>
#include <xcb/xfixes.h>

using namespace Qt::StringLiterals;

static std::span<const quint32> numbersIn(const QByteArray& property)
{
    return {reinterpret_cast<const quint32*>(property.constData()), size_t(property.size()) / 4};
}

void DisplayPictures::Disconnect::operator()(xcb_connection_t* connection) const
{
    xcb_disconnect(connection);
}

DisplayPictures::DisplayPictures()
    : m_connection(xcb_connect(nullptr, nullptr))
{
    auto* display = m_connection.get();
    if (!isAvailable())
        return;
    m_root = xcb_setup_roots_iterator(xcb_get_setup(display)).data->root;
    // The X server refuses an extension's requests until the client has queried its version.
    owned(
        xcb_xfixes_query_version_reply(display, xcb_xfixes_query_version(display, 4, 0), nullptr));
    owned(xcb_composite_query_version_reply(
        display, xcb_composite_query_version(display, 0, 4), nullptr));
}

DisplayPictures::~DisplayPictures()
{
    if (!m_memory.empty())
        munmap(m_memory.data(), m_memory.size());
}

bool DisplayPictures::isAvailable() const
{
    return xcb_connection_has_error(m_connection.get()) == 0;
}

bool DisplayPictures::isUserWindow(quint32 window) const
{
    auto* display = m_connection.get();
    const QByteArray types = x11Property(display, window, "_NET_WM_WINDOW_TYPE");
    return std::ranges::none_of(numbersIn(types), [&](quint32 type) {
        return type == x11Atom(display, "_NET_WM_WINDOW_TYPE_DOCK")
            || type == x11Atom(display, "_NET_WM_WINDOW_TYPE_DESKTOP");
    });
}

std::vector<DisplayPictures::Window> DisplayPictures::windows() const
{
    std::vector<Window> windows;
    auto* display = m_connection.get();
    const QByteArray list = x11Property(display, m_root, "_NET_CLIENT_LIST");
    for (const quint32 id : numbersIn(list)) {
        if (!isUserWindow(id))
            continue;
        QByteArray name = x11Property(display, id, "_NET_WM_NAME");
        if (name.isEmpty())
            name = x11Property(display, id, "WM_NAME");
        windows.push_back({id, QString::fromUtf8(name)});
    }
    return windows;
}

// Makes the memory that is shared with the display large enough for a picture.
bool DisplayPictures::reserveMemory(size_t size)
{
    if (size <= m_memory.size())
        return true;
    auto* display = m_connection.get();
    if (!m_memory.empty()) {
        xcb_shm_detach(display, m_segment);
        munmap(m_memory.data(), m_memory.size());
        m_memory = {};
    }
    const int file = memfd_create("pictures", MFD_CLOEXEC);
    void* memory = ftruncate(file, off_t(size)) == 0
        ? mmap(nullptr, size, PROT_READ | PROT_WRITE, MAP_SHARED, file, 0)
        : MAP_FAILED;
    if (memory == MAP_FAILED) {
        close(file);
        return false;
    }
    m_memory = {static_cast<uchar*>(memory), size};
    m_segment = xcb_generate_id(display);
    xcb_shm_attach_fd(display, m_segment, file, false); // closes the file
    return true;
}

QImage DisplayPictures::read(quint32 drawable, QRect place)
{
    auto* display = m_connection.get();
    if (place.isEmpty() || !reserveMemory(size_t(place.width()) * place.height() * 4))
        return {};
    xcb_generic_error_t* failure = nullptr;
    const auto reply = owned(xcb_shm_get_image_reply(display,
        xcb_shm_get_image(display, drawable, qint16(place.x()), qint16(place.y()),
            quint16(place.width()), quint16(place.height()), ~0U, XCB_IMAGE_FORMAT_Z_PIXMAP,
            m_segment, 0),
        &failure));
    std::free(failure);
    if (!reply)
        return {};
    // The fourth byte of a pixel is undefined, but Format_RGB32 needs 0xff.
    const std::span pixels(reinterpret_cast<quint32*>(m_memory.data()),
        size_t(place.width()) * size_t(place.height()));
    for (quint32& pixel : pixels)
        pixel |= 0xff000000;
    return {m_memory.data(), place.width(), place.height(), QImage::Format_RGB32};
}

QImage DisplayPictures::pictureOfScreen(QRect place)
{
    auto* display = m_connection.get();
    const auto desktop
        = owned(xcb_get_geometry_reply(display, xcb_get_geometry(display, m_root), nullptr));
    if (!desktop)
        return {};
    const QRect seen = place & QRect(0, 0, desktop->width, desktop->height);
    QImage picture = read(m_root, seen);
    drawPointer(picture, seen.topLeft());
    return picture;
}

// Returns a pixmap with the contents of the window, including covered parts. 0 if it is minimised.
// The display provides this pixmap only for redirected windows. Each call checks whether the window
// is redirected, because the display may reuse the id of a closed window.
quint32 DisplayPictures::windowPixmap(quint32 window) const
{
    auto* display = m_connection.get();
    const quint32 name = xcb_generate_id(display);
    const auto hasName = [&] {
        return !owned(xcb_request_check(
            display, xcb_composite_name_window_pixmap_checked(display, window, name)));
    };
    if (hasName())
        return name;
    const auto state = owned(xcb_get_window_attributes_reply(
        display, xcb_get_window_attributes(display, window), nullptr));
    if (!state || state->map_state != XCB_MAP_STATE_VIEWABLE)
        return 0;
    owned(xcb_request_check(display,
        xcb_composite_redirect_window_checked(display, window, XCB_COMPOSITE_REDIRECT_AUTOMATIC)));
    return hasName() ? name : 0;
}

QImage DisplayPictures::pictureOfWindow(quint32 window)
{
    auto* display = m_connection.get();
    const auto place
        = owned(xcb_get_geometry_reply(display, xcb_get_geometry(display, window), nullptr));
    const quint32 pixmap = place ? windowPixmap(window) : 0;
    if (!pixmap)
        return {};
    QImage picture
        = read(pixmap, {place->border_width, place->border_width, place->width, place->height});
    xcb_free_pixmap(display, pixmap);

    const auto pointer
        = owned(xcb_query_pointer_reply(display, xcb_query_pointer(display, window), nullptr));
    if (pointer && pointer->same_screen) {
        const auto under
            = owned(xcb_query_pointer_reply(display, xcb_query_pointer(display, m_root), nullptr));
        if (under && under->child == outermost(window)) {
            drawPointer(picture,
                QPoint(pointer->root_x, pointer->root_y) - QPoint(pointer->win_x, pointer->win_y));
        }
    }
    return picture;
}

// Returns the frame that the window manager has put around the window, or the window itself.
quint32 DisplayPictures::outermost(quint32 window) const
{
    auto* display = m_connection.get();
    for (;;) {
        const auto tree
            = owned(xcb_query_tree_reply(display, xcb_query_tree(display, window), nullptr));
        if (!tree || tree->parent == m_root)
            return window;
        window = tree->parent;
    }
}

// Pictures from the display don't include the mouse pointer. `corner` is the position of the
// picture on the desktop.
void DisplayPictures::drawPointer(QImage& picture, QPoint corner) const
{
    auto* display = m_connection.get();
    const auto pointer = owned(
        xcb_xfixes_get_cursor_image_reply(display, xcb_xfixes_get_cursor_image(display), nullptr));
    if (!pointer || picture.isNull())
        return;
    const QImage shape(
        reinterpret_cast<const uchar*>(xcb_xfixes_get_cursor_image_cursor_image(pointer.get())),
        pointer->width, pointer->height, QImage::Format_ARGB32_Premultiplied);
    const QPoint tip(pointer->x, pointer->y);
    QPainter(&picture).drawImage(tip - QPoint(pointer->xhot, pointer->yhot) - corner, shape);
}
