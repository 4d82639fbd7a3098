#include "core/platform/system_network.h"

#include <QLocalServer>
#include <QLocalSocket>
#include <QTcpServer>
#include <QTcpSocket>
#include <QTest>

class SystemNetworkTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // No interface lists 127.0.0.2, so it is like an address that the computer had in its former
    // network.
    void onlyConnectionsFromAFormerAddressAreEnded()
    {
        QTcpServer server;
        QVERIFY(server.listen(QHostAddress::LocalHost));
        QTcpSocket healthy;
        healthy.connectToHost(server.serverAddress(), server.serverPort());
        QTcpSocket dead;
        QVERIFY(dead.bind(QHostAddress(QStringLiteral("127.0.0.2"))));
        dead.connectToHost(server.serverAddress(), server.serverPort());
        QLocalServer desktop;
        QVERIFY(desktop.listen(QStringLiteral("system_network_test.%1").arg(getpid())));
        QLocalSocket local;
        local.connectToServer(desktop.fullServerName());
        QVERIFY(healthy.waitForConnected() && dead.waitForConnected() && local.waitForConnected());

        endConnectionsOfFormerNetworks();
        QTRY_COMPARE(dead.state(), QAbstractSocket::UnconnectedState);
        QTest::qWait(50);
        QCOMPARE(healthy.state(), QAbstractSocket::ConnectedState);
        QCOMPARE(local.state(), QLocalSocket::ConnectedState);
        QVERIFY(server.isListening());
    }
};

QTEST_GUILESS_MAIN(SystemNetworkTest)
#include "system_network_test.moc"
