#include "await.h"
#include "fakes/open_keyring.h"
#include "feature/authentication/infrastructure/stored_credentials.h"
#include "local_backend.h"
#include "measured_start.h"
#include "stored_messages.h"

#include <QDir>
#include <QTextStream>

using namespace Qt::StringLiterals;

// Starts the program for a user who is still signed in, with 5,000 conversations and 200,000
// messages.

static void staySignedIn(const QString& home, OpenKeyring& keyring)
{
    keyring.secrets[u"qv_credentials"_s]
        = storedCredentialsToJson({{SignInIdentityType::numerical, u"12345"_s}, u"orvo"_s})
              .toUtf8();
    QDir(home).mkpath(u".config/orvo-test"_s);
    QFile preferences(home + u"/.config/orvo-test/preferences.json"_s);
    if (preferences.open(QFile::WriteOnly))
        preferences.write(R"({"qv_auto_sign_in": true, "qv_remember_me": true})");
}

static void fillDatabase(const QString& home, const OpenKeyring& keyring)
{
    const auto password = QString::fromUtf8(keyring.secrets[u"database_password"_s]);
    const auto database = await(
        LocalDatabase::open(home + u"/.local/share/orvo-test/.qv_db_12345.sqlite"_s, password));
    await(storeMessages(database));
    await(database->close());
}

int main(int argc, char* argv[])
{
    const QCoreApplication application(argc, argv);
    const QTemporaryDir home;
    for (const char* folder : {"HOME", "XDG_RUNTIME_DIR"})
        qputenv(folder, home.path().toLocal8Bit());
    OpenKeyring keyring;
    const LocalBackend backend({u"--large"_s});
    qputenv("ORVO_TEST_BACKEND", backend.address().toLocal8Bit());
    qputenv("ORVO_TEST_CA", backend.certificateFile().toLocal8Bit());
    std::ignore = std::freopen("/dev/null", "w", stderr); // the program's log

    staySignedIn(home.path(), keyring);
    startMeasured(QStringLiteral(ORVO_MEASURED)); // fetches the conversations
    fillDatabase(home.path(), keyring);
    startMeasured(QStringLiteral(ORVO_MEASURED));

    std::vector<MeasuredStart> starts;
    for (int round = 0; round < 15; ++round)
        starts.push_back(startMeasured(QStringLiteral(ORVO_MEASURED)));
    const auto print
        = [&](const QString& what, double MeasuredStart::* value, const QString& unit) {
              const double least = std::ranges::min(starts, {}, value).*value;
              QTextStream(stdout) << what << ": " << QString::number(median(starts, value), 'f', 0)
                                  << unit << ", at best " << QString::number(least, 'f', 0) << unit
                                  << '\n';
          };
    print(u"First frame"_s, &MeasuredStart::firstFrame, u" ms"_s);
    print(u"The list of conversations"_s, &MeasuredStart::firstPage, u" ms"_s);
    print(u"Memory at rest"_s, &MeasuredStart::megabytes, u" MB"_s);
}
