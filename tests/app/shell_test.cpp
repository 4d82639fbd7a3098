#include "app/router/app_router.h"
#include "app/router/route_table.h"
#include "app/shell/deep_link_holder.h"
#include "app/shell/register_shell.h"
#include "fakes/fake_qv_client.h"
#include "fakes/memory_stores.h"

#include <QQmlApplicationEngine>
#include <QQuickWindow>
#include <QTest>

using namespace Qt::StringLiterals;

// The program's window, with a client that does what a test says.
class ShellTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        RegistrationHelper helper(services(), Environment::test);
        helper.registerLazySingleton<PreferencesStore, MemoryPreferencesStore>();
        helper.registerLazySingleton<QVClient>(
            [this](ServiceContainer&) -> std::shared_ptr<QVClient> { return m_client; });
        registerShell(helper);
        registerSignedInShell(helper);

        m_engine = std::make_unique<QQmlApplicationEngine>();
        m_engine->addImportPath(u"qrc:/qt/qml"_s);
        connect(m_engine.get(), &QQmlEngine::warnings, this,
            [this](const QList<QQmlError>& warnings) { m_warnings += warnings; });
        m_engine->load(u"qrc:/qt/qml/Orvo/Shell/OrvoApp.qml"_s);
        QVERIFY(!m_engine->rootObjects().isEmpty());
        m_window = qobject_cast<QQuickWindow*>(m_engine->rootObjects().constFirst());
        QVERIFY(QTest::qWaitForWindowExposed(m_window));
    }

    void cleanup()
    {
        m_engine.reset();
        services().clear();
        QVERIFY2(m_warnings.isEmpty(), qPrintable(QDebug::toString(m_warnings)));
    }

    void everyRouteOpens()
    {
        m_client->authState.set(QVAuthState::authenticated);
        for (const Route& route : routeTable(true)) {
            router().go(route.path);
            QCoreApplication::processEvents();
        }
    }

private:
    static AppRouter& router() { return *services().resolve<AppRouter>(); }

    std::shared_ptr<FakeQVClient> m_client = std::make_shared<FakeQVClient>();
    std::unique_ptr<QQmlApplicationEngine> m_engine;
    QQuickWindow* m_window = nullptr;
    QList<QQmlError> m_warnings;
};

QTEST_MAIN(ShellTest)
#include "shell_test.moc"
