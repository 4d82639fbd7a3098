#include "await.h"
#include "core/async/clock.h"
#include "core/platform/desktop/app_lifecycle_holder.h"
#include "core/platform/desktop/app_settings.h"
#include "core/platform/local_time_zone.h"
#include "core/platform/mobile_platform.h"
#include "core/platform/spell_dict.h"
#include "core/platform/stores/file_preferences_store.h"
#include "core/platform/stores/system_key_store.h"
#include "full_disk.h"

#include <QFileSystemWatcher>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTest>

#include <sys/wait.h>
#include <unistd.h>

using namespace Qt::StringLiterals;

class PlatformTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void phonesAreRecognisedByTheirDesktop_data()
    {
        QTest::addColumn<std::optional<QByteArray>>("choice");
        QTest::addColumn<QByteArray>("desktop");
        QTest::addColumn<bool>("isPhone");
        const auto row = [](const char* name, const std::optional<QByteArray>& choice,
                             const QByteArray& desktop,
                             bool isPhone) { QTest::newRow(name) << choice << desktop << isPhone; };
        row("Plasma", {}, "KDE", false);
        row("Plasma Mobile", "true", "KDE", true);
        row("chosen on a desktop", "1", "GNOME", true);
        row("Phosh", {}, "Phosh:GNOME", true);
        row("a desktop chosen on Phosh", "false", "Phosh:GNOME", false);
        row("chosen with nothing", "", "Phosh:GNOME", false);
    }

    void phonesAreRecognisedByTheirDesktop()
    {
        QFETCH(std::optional<QByteArray>, choice);
        QFETCH(QByteArray, desktop);
        QFETCH(bool, isPhone);
        std::fflush(stdout);
        const pid_t process = fork(); // isMobilePlatform() reads the environment only once
        if (process == 0) {
            qunsetenv("QT_QUICK_CONTROLS_MOBILE");
            if (choice)
                qputenv("QT_QUICK_CONTROLS_MOBILE", *choice);
            qputenv("XDG_CURRENT_DESKTOP", desktop);
            std::_Exit(isMobilePlatform() ? 1 : 0);
        }
        int status = 0;
        waitpid(process, &status, 0);
        QCOMPARE(WEXITSTATUS(status), isPhone ? 1 : 0);
    }

    void theDesktopsSettingsOpen()
    {
        const QTemporaryDir folder;
        const QByteArray path = qgetenv("PATH");
        const auto restored = qScopeGuard([&] { qputenv("PATH", path); });
        qputenv("PATH", folder.path().toLocal8Bit());
        QVERIFY(!openAppSettings());

        QFile program(folder.filePath(u"gnome-control-center"_s));
        QVERIFY(program.open(QFile::WriteOnly));
        program.write("#!/bin/sh\n: > \"$0.opened\"\n");
        program.setPermissions(QFile::ReadOwner | QFile::ExeOwner);
        program.close();
        QVERIFY(openAppSettings());
        QTRY_VERIFY(QFile::exists(program.fileName() + u".opened"_s));
    }

    void preferencesAreKeptAfterARestart()
    {
        const QTemporaryDir folder;
        const QString file = folder.filePath(u"preferences.json"_s);
        {
            const auto store = std::make_shared<FilePreferencesStore>(file);
            QVERIFY(await(store->write(u"qv_remember_me"_s, true)));
            QVERIFY(await(store->write(u"user_status"_s, u"Zażółć, \"gęślą\"; jaźń"_s)));
            QVERIFY(await(store->write(u"old"_s, 1)));
            QVERIFY(await(store->remove(u"old"_s)));
        }
        const FilePreferencesStore store(file);
        QCOMPARE(store.value(u"qv_remember_me"_s).toBool(), true);
        QCOMPARE(store.value(u"user_status"_s).toString(), u"Zażółć, \"gęślą\"; jaźń"_s);
        QVERIFY(!store.value(u"old"_s).isValid());
    }

    void aPreferenceThatCantBeStoredKeepsItsValue()
    {
        const QTemporaryDir folder;
        QFile(folder.filePath(u"file"_s)).open(QFile::WriteOnly);
        // The parent folder is a file, so that writing fails even for root.
        const auto store
            = std::make_shared<FilePreferencesStore>(folder.filePath(u"file/preferences.json"_s));
        QVERIFY(!await(store->write(u"user_status"_s, u"away"_s)));
        QVERIFY(!store->value(u"user_status"_s).isValid());
    }

    void aFullDiskLosesNoPreference()
    {
        const QTemporaryDir folder;
        const QString file = folder.filePath(u"preferences.json"_s);
        const auto store = std::make_shared<FilePreferencesStore>(file);
        QVERIFY(await(store->write(u"qv_remember_me"_s, true)));

        {
            const FullDisk full(8);
            QVERIFY(!await(store->write(u"user_status"_s, u"away"_s)));
        }
        QVERIFY(FilePreferencesStore(file).value(u"qv_remember_me"_s).toBool());
    }

    void aValueIsRemovedForGoodFromAFullDisk()
    {
        const QTemporaryDir folder;
        const QString file = folder.filePath(u"preferences.json"_s);
        const auto store = std::make_shared<FilePreferencesStore>(file);
        QVERIFY(await(store->write(u"qv_auto_sign_in"_s, true)));
        QVERIFY(await(store->write(u"qv_remember_me"_s, true)));
        {
            const FullDisk full(8);
            QVERIFY(await(store->removeForGood(u"qv_auto_sign_in"_s)));
            QVERIFY(await(store->removeForGood(u"user_profile"_s)));
        }
        QVERIFY(!store->value(u"qv_auto_sign_in"_s).isValid());
        QVERIFY(!FilePreferencesStore(file).value(u"qv_auto_sign_in"_s).isValid());

        QVERIFY(await(store->write(u"qv_remember_me"_s, true)));
        QVERIFY(FilePreferencesStore(file).value(u"qv_remember_me"_s).toBool());
    }

    void aDamagedFileOfPreferencesIsReplaced()
    {
        const QTemporaryDir folder;
        QFile file(folder.filePath(u"preferences.json"_s));
        QVERIFY(file.open(QFile::WriteOnly));
        file.write("{\"qv_remember_me\": tr");
        file.close();
        QTest::ignoreMessage(QtWarningMsg, QRegularExpression(u"damaged"_s));
        const auto store = std::make_shared<FilePreferencesStore>(file.fileName());
        QVERIFY(await(store->write(u"user_status"_s, u"away"_s)));
        QCOMPARE(
            FilePreferencesStore(file.fileName()).value(u"user_status"_s).toString(), u"away"_s);
    }

    void secretsStayInMemoryWithoutAKeyService()
    {
        qputenv("DBUS_SESSION_BUS_ADDRESS", "unix:path=/nowhere");
        const auto store = std::make_shared<SystemKeyStore>(std::make_shared<SystemClock>(),
            std::make_shared<AppLifecycleHolder>(std::make_shared<DesktopWindowService>()));
        QTest::ignoreMessage(QtWarningMsg, QRegularExpression(u"No key service"_s));
        QVERIFY(await(store->write(u"qv_credentials"_s, u"secret"_s)));
        QCOMPARE(*await(store->read(u"qv_credentials"_s)), u"secret"_s);
        QVERIFY(await(store->remove(u"qv_credentials"_s)));
        QCOMPARE(*await(store->read(u"qv_credentials"_s)), std::nullopt);
    }

    void localTimeFollowsTheSystem()
    {
        const QTemporaryDir folder;
        const QString zone = folder.filePath(u"localtime"_s);
        const auto choose = [&](const QString& name) {
            QFile::remove(zone);
            QVERIFY(QFile::link(u"/usr/share/zoneinfo/"_s + name, zone));
        };
        const auto utcOffsetHours
            = [] { return QDateTime::fromSecsSinceEpoch(1'700'000'000).offsetFromUtc() / 3600; };
        qunsetenv("TZ");
        choose(u"Europe/Warsaw"_s);
        setTimeZoneVariable(zone);
        QObject program;
        followLocalTimeZone(&program, zone);
        QCOMPARE(utcOffsetHours(), 1);
        choose(u"Asia/Tokyo"_s);
        QTRY_COMPARE(utcOffsetHours(), 9);

        qputenv("TZ", "America/New_York"); // set by the user, so it must stay
        setTimeZoneVariable(zone);
        const QSignalSpy changes(
            program.findChild<QFileSystemWatcher*>(), &QFileSystemWatcher::directoryChanged);
        choose(u"Europe/Warsaw"_s);
        QTRY_VERIFY(!changes.isEmpty());
        QCOMPARE(utcOffsetHours(), -5);
        qunsetenv("TZ");
    }

    void checksWordsInBothLanguages()
    {
        const auto polish = await(createSpellDictionary(u"pl"_s));
        QVERIFY(polish->spellCheckWord(u"żółw"_s));
        QVERIFY(!polish->spellCheckWord(u"żułw"_s));
        QVERIFY(!polish->spellCheckWord(u"señor"_s)); // the dictionary's encoding has no "ñ"
        QVERIFY(polish->spellCheckWord(u"żółw"_s));
        const auto english = await(createSpellDictionary(u"en"_s));
        QVERIFY(english->spellCheckWord(u"turtle"_s));
        QVERIFY(!english->spellCheckWord(u"turtel"_s));
    }
};

QTEST_MAIN(PlatformTest)
#include "platform_test.moc"
