#pragma once

#include "deadlines.h"

#include <QPainter>
#include <QProcess>
#include <QRasterWindow>

#include <xcb/xcb.h>

// A private X11 display, with the mouse pointer in the lower right corner. Must be created before
// the QGuiApplication. Link the test to xcb.
class TestDisplay {
public:
    explicit TestDisplay(const QString& size = QStringLiteral("1280x800"))
    {
        m_server.start(QStringLiteral("Xvfb"),
            {QStringLiteral("-displayfd"), QStringLiteral("1"), QStringLiteral("-screen"),
                QStringLiteral("0"), size + QStringLiteral("x24")});
        m_server.waitForReadyRead();
        qputenv("DISPLAY", ':' + m_server.readLine().trimmed());
        qputenv("QT_QPA_PLATFORM", "xcb");
        qunsetenv("WAYLAND_DISPLAY");
        m_display = xcb_connect(nullptr, nullptr);
        movePointer(1270, 790);
    }
    ~TestDisplay()
    {
        xcb_disconnect(m_display);
        m_server.terminate();
        m_server.waitForFinished();
    }
    Q_DISABLE_COPY_MOVE(TestDisplay)

    void movePointer(int x, int y) const
    {
        xcb_warp_pointer(m_display, 0, root(), 0, 0, 0, 0, qint16(x), qint16(y));
        xcb_flush(m_display);
    }

    // Sets the display's list of windows, because there is no window manager.
    void setWindows(const std::vector<const QWindow*>& windows) const
    {
        std::vector<quint32> ids;
        for (const QWindow* window : windows)
            ids.push_back(quint32(window->winId()));
        setProperty(root(), "_NET_CLIENT_LIST", XCB_ATOM_WINDOW, ids);
    }

    // Fills the window like a program that leaves the unused byte of each pixel at 0.
    void fill(const QWindow& window, quint32 pixel) const
    {
        const quint32 pen = xcb_generate_id(m_display);
        const auto drawn = quint32(window.winId());
        const xcb_rectangle_t area{0, 0, 9999, 9999};
        xcb_create_gc(m_display, pen, drawn, XCB_GC_FOREGROUND, &pixel);
        xcb_poly_fill_rectangle(m_display, drawn, pen, 1, &area);
        xcb_free_gc(m_display, pen);
        xcb_flush(m_display);
    }

    void makePanel(const QWindow& window) const
    {
        setProperty(quint32(window.winId()), "_NET_WM_WINDOW_TYPE", XCB_ATOM_ATOM,
            {atom("_NET_WM_WINDOW_TYPE_DOCK")});
    }

private:
    quint32 root() const { return xcb_setup_roots_iterator(xcb_get_setup(m_display)).data->root; }

    quint32 atom(const char* name) const
    {
        auto* reply = xcb_intern_atom_reply(
            m_display, xcb_intern_atom(m_display, false, quint16(qstrlen(name)), name), nullptr);
        const quint32 number = reply->atom;
        std::free(reply);
        return number;
    }

    void setProperty(
        quint32 window, const char* name, quint32 type, const std::vector<quint32>& values) const
    {
        xcb_change_property(m_display, XCB_PROP_MODE_REPLACE, window, atom(name), type, 32,
            quint32(values.size()), values.data());
        xcb_flush(m_display);
    }

    QProcess m_server;
    xcb_connection_t* m_display = nullptr;
};

class ColouredWindow : public QRasterWindow {
public:
    ColouredWindow(const QString& title, QRect place, QColor colour)
        : m_colour(colour)
    {
        setTitle(title);
        setGeometry(place);
        show();
        std::ignore = QTest::qWaitForWindowExposed(this, deadline);
    }

    void paint(QColor colour)
    {
        m_colour = colour;
        update();
    }

    QString source() const { return QString::number(winId()); }

private:
    void paintEvent(QPaintEvent*) override { QPainter(this).fillRect(0, 0, 9999, 9999, m_colour); }

    QColor m_colour;
};
