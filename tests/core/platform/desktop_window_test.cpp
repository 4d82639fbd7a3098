#include "core/platform/desktop/desktop_window_service.h"
#include "core/platform/x11_replies.h"
#include "fakes/test_display.h"

#include <QGuiApplication>
#include <QtEndian>

using namespace Qt::StringLiterals;

// Shows the main window again on a desktop with four workspaces.
class DesktopWindowTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        m_windowManager.start(u"openbox"_s, {});
        QTRY_COMPARE(numberOf(m_root, "_NET_NUMBER_OF_DESKTOPS"), 4LL);
    }

    void cleanupTestCase()
    {
        m_windowManager.terminate();
        m_windowManager.waitForFinished();
    }

    void minimisedWindowsReturnFromOtherWorkspaces_data()
    {
        QTest::addColumn<qint64>("former");
        QTest::addColumn<qint64>("next");
        QTest::newRow("on one workspace") << qint64(0) << qint64(2);
        QTest::newRow("on all workspaces") << qint64(0xffffffff) << qint64(0xffffffff);
    }

    void minimisedWindowsReturnFromOtherWorkspaces()
    {
        QFETCH(qint64, former);
        QFETCH(qint64, next);
        QWindow window;
        DesktopWindowService service;
        service.attachWindow(&window);
        window.show();
        QTRY_VERIFY(window.isActive());
        const auto id = quint32(window.winId());
        set(id, "_NET_WM_DESKTOP", quint32(former));
        QTRY_COMPARE(numberOf(id, "_NET_WM_DESKTOP"), former);
        window.showMinimized();
        QTRY_VERIFY(!window.isActive() && !service.isWindowExposed.value());

        set(m_root, "_NET_CURRENT_DESKTOP", 2);
        QTRY_COMPARE(numberOf(m_root, "_NET_CURRENT_DESKTOP"), 2LL);
        service.showWindow();
        QTRY_VERIFY(window.isExposed());
        QTRY_COMPARE(numberOf(id, "_NET_WM_DESKTOP"), next);
        QCOMPARE(numberOf(m_root, "_NET_CURRENT_DESKTOP"), 2LL);
        set(m_root, "_NET_CURRENT_DESKTOP", 0);
    }

private:
    // Returns -1 if the window doesn't have the property.
    qint64 numberOf(quint32 window, const char* property) const
    {
        const QByteArray value = x11Property(m_display, window, property);
        return value.isEmpty() ? -1 : qFromUnaligned<quint32>(value.data());
    }

    // Asks the window manager to change a property.
    void set(quint32 window, const char* property, quint32 value) const
    {
        xcb_client_message_event_t request{.response_type = XCB_CLIENT_MESSAGE,
            .format = 32,
            .window = window,
            .type = x11Atom(m_display, property)};
        request.data.data32[0] = value;
        xcb_send_event(m_display, false, m_root, XCB_EVENT_MASK_SUBSTRUCTURE_REDIRECT,
            reinterpret_cast<const char*>(&request));
        xcb_flush(m_display);
    }

    xcb_connection_t* m_display
        = qGuiApp->nativeInterface<QNativeInterface::QX11Application>()->connection();
    quint32 m_root = xcb_setup_roots_iterator(xcb_get_setup(m_display)).data->root;
    QProcess m_windowManager;
};

int main(int argc, char* argv[])
{
    const TestDisplay display;
    const QGuiApplication app(argc, argv);
    DesktopWindowTest test;
    return QTest::qExec(&test, argc, argv);
}

#include "desktop_window_test.moc"
