#include "fakes/open_keyring.h"
#include "fakes/screen_reader.h"
#include "fakes/test_display.h"
#include "feature/authentication/infrastructure/stored_credentials.h"
#include "local_backend.h"

using namespace Qt::StringLiterals;

// The program as its package installs it, outside the build folder.
class InstalledTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        QProcess install;
        install.setProcessChannelMode(QProcess::ForwardedErrorChannel);
        install.start(
            u"cmake"_s, {u"--install"_s, QStringLiteral(ORVO_BUILD), u"--prefix"_s, folder()});
        QVERIFY(install.waitForFinished(60'000));
        QCOMPARE(install.exitCode(), 0);

        for (const char* variable : {"XDG_CONFIG_HOME", "XDG_DATA_HOME", "XDG_CACHE_HOME"})
            qunsetenv(variable);
        qputenv("HOME", m_home.path().toLocal8Bit());
        qputenv("XDG_RUNTIME_DIR", m_home.path().toLocal8Bit());
        qputenv("XDG_DATA_DIRS", (folder() + u"/share:/usr/share"_s).toLocal8Bit());
        qputenv("ORVO_TEST_BACKEND", m_backend.address().toLocal8Bit());
        qputenv("ORVO_TEST_CA", m_backend.certificateFile().toLocal8Bit());
        qputenv("LANG", "en_GB.UTF-8");
        m_keyring.secrets[u"qv_credentials"_s]
            = storedCredentialsToJson({{SignInIdentityType::numerical, u"12345"_s}, u"orvo"_s})
                  .toUtf8();
        write(u".config/orvo-test/preferences.json"_s,
            R"({"qv_auto_sign_in": true, "qv_remember_me": true})");
    }

    void theInstalledProgramMakesACall()
    {
        const QString former = u".local/share/applications/orvo.desktop"_s;
        write(former, "[Desktop Entry]\nType=Application\nName=Orvo\nExec=\"/former/orvo\" %u\n");

        QProcess program;
        program.setProcessChannelMode(QProcess::ForwardedErrorChannel);
        program.start(folder() + u"/bin/orvo"_s, {u"orvo://open/conversations/chat/67890/1"_s});
        m_reader.press(u"Call"_s);
        QVERIFY(m_reader.shows(u"Hang up"_s));
        QVERIFY(!QFile::exists(m_home.filePath(former)));
        program.kill();
        program.waitForFinished();
    }

private:
    QString folder() const { return m_home.filePath(u"installed"_s); }

    void write(const QString& path, const QByteArray& text) const
    {
        QFile file(m_home.filePath(path));
        QVERIFY(QFileInfo(file).dir().mkpath(u"."_s) && file.open(QFile::WriteOnly));
        file.write(text);
    }

    const QTemporaryDir m_home;
    const TestDisplay m_display;
    OpenKeyring m_keyring;
    ScreenReader m_reader;
    LocalBackend m_backend;
};

QTEST_GUILESS_MAIN(InstalledTest)
#include "installed_test.moc"
