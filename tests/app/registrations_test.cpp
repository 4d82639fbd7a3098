#include "app/di/composition_root.h"
#include "app/router/route_table.h"
#include "await.h"
#include "core/di/service_container.h"
#include "core/domain/interlocutor.h"
#include "core/messaging/authenticated_scope.h"
#include "fakes/fake_qv_client.h"
#include "fakes/given_properties.h"

#include <QDir>
#include <QFile>
#include <QNetworkProxy>
#include <QQmlComponent>
#include <QQmlEngine>
#include <QQuickItem>
#include <QQuickView>
#include <QTemporaryDir>
#include <QTest>

#include <private/qqmlmetatype_p.h>

using namespace Qt::StringLiterals;

// Creates all views, because a missing registration is only noticed when a view is created.
class RegistrationsTest : public QObject {
    Q_OBJECT

    static void importAllModules(QQmlEngine& engine)
    {
        QByteArray imports = "import QtQml\n";
        for (const QString& module : QDir(u":/qt/qml/Orvo"_s).entryList(QDir::Dirs))
            imports += "import Orvo." + module.toLatin1() + '\n';
        QQmlComponent all(&engine);
        all.setData(imports + "QtObject { }", {});
        QVERIFY2(all.isReady(), qPrintable(all.errorString()));
    }

    static void buildAllTypes()
    {
        int built = 0;
        for (const QQmlType& type : QQmlMetaType::qmlTypes()) {
            if (!type.module().startsWith(u"Orvo") || !type.isCreatable())
                continue;
            const std::unique_ptr<QObject> object(type.create());
            ++built;
        }
        QVERIFY(built > 10);
    }

    // QML reads enumerations as int. With a smaller type, it would also read the bytes behind the
    // value. Qt's own enumerations aren't checked.
    static void checkSize(QMetaType type, const QByteArray& user)
    {
        if (type.flags() & QMetaType::IsEnumeration
            && !QByteArrayView(type.name()).startsWith("QQuick"))
            QVERIFY2(type.sizeOf() == sizeof(int), type.name() + (" in " + user));
    }

    // Checks the enumerations of a type and of all types that it uses.
    static void checkEnumerations(const QMetaObject* type, QSet<const QMetaObject*>& checked)
    {
        if (!type || checked.contains(type))
            return;
        checked.insert(type);
        for (int i = 0; i < type->propertyCount(); ++i) {
            checkSize(type->property(i).metaType(), type->className());
            checkEnumerations(type->property(i).metaType().metaObject(), checked);
        }
        for (int i = 0; i < type->methodCount(); ++i) {
            const QMetaMethod method = type->method(i);
            checkSize(method.returnMetaType(), type->className());
            for (int at = 0; at < method.parameterCount(); ++at) {
                checkSize(method.parameterMetaType(at), type->className());
                checkEnumerations(method.parameterMetaType(at).metaObject(), checked);
            }
        }
    }

    static void openPage(QQuickView& window, const std::vector<Route>& routes, const Route& route,
        const QVariantMap& given)
    {
        const QString link
            = QString(route.path).replace(u":id"_s, u"5"_s).replace(u":type"_s, u"1"_s);
        const RouteState state = matchRoutes(routes, link).back().state;
        QVariantMap inputs = route.inputs ? route.inputs(state).value() : QVariantMap();
        inputs.insert(given);
        const QUrl view(u"qrc:/qt/qml/Orvo/"_s + route.view + u".qml"_s);
        const QVariantMap page{{u"view"_s, view}, {u"inputs"_s, inputs}, {u"fallback"_s, QUrl()}};
        window.setInitialProperties({{u"page"_s, page}});
        window.setSource(u"qrc:/qt/qml/Orvo/Shell/RoutedView.qml"_s);
        QCOMPARE(window.rootObject()->property("source").toUrl(), view);
        QCoreApplication::processEvents();
    }

private Q_SLOTS:
    void initTestCase()
    {
        for (const char* folder : {"HOME", "XDG_CONFIG_HOME", "XDG_DATA_HOME", "XDG_CACHE_HOME"})
            qputenv(folder, m_home.path().toLocal8Bit());
        qputenv("DBUS_SESSION_BUS_ADDRESS", "unix:path=/nowhere");
        QNetworkProxy::setApplicationProxy({QNetworkProxy::HttpProxy, u"127.0.0.1"_s, 1});
    }

    void allViewsCanBeCreated_data()
    {
        QTest::addColumn<Environment>("environment");
        QTest::newRow("prod") << Environment::prod;
        QTest::newRow("rc") << Environment::rc;
        QTest::newRow("test") << Environment::test;
    }

    void allViewsCanBeCreated()
    {
        QFETCH(Environment, environment);
        QFile settings(QStringLiteral(ORVO_EXAMPLE_SETTINGS));
        QVERIFY(settings.open(QFile::ReadOnly));
        const auto client = std::make_shared<FakeQVClient>();
        client->set(SignedInUser{12345});
        services().substitute<QVClient>(client);
        configureDependencies(services(), environment, parseDeployment(settings.readAll()));
        await(services().resolve<AuthenticatedScope>()->open(12345));

        QQuickView window;
        window.engine()->addImportPath(u"qrc:/qt/qml"_s);
        window.resize(1280, 720);
        window.show();
        importAllModules(*window.engine());
        buildAllTypes();
        const std::vector<Route> routes = routeTable(isNonProd());
        auto openers = std::make_unique<QObject>();
        const auto given = givenProperties(openers.get());
        for (const Route& route : routes)
            openPage(window, routes, route, given.value(route.name));

        window.setSource({});
        openers.reset();
        services().clear();
    }

    void enumerationsHaveTheSizeOfAnInt()
    {
        QQmlEngine engine;
        engine.addImportPath(u"qrc:/qt/qml"_s);
        importAllModules(engine);
        QSet<const QMetaObject*> checked;
        for (const QQmlType& type : QQmlMetaType::qmlTypes()) {
            if (type.module().startsWith(u"Orvo"))
                checkEnumerations(type.metaObject(), checked);
        }
        QVERIFY(checked.contains(&Interlocutor::staticMetaObject));
    }

private:
    QTemporaryDir m_home;
};

QTEST_MAIN(RegistrationsTest)
#include "registrations_test.moc"
