#include "app/startup/url_scheme.h"

#include "core/di/environment.h"
#include "core/log/log.h"
#include "core/platform/files/replace_file.h"

#include <QCoreApplication>
#include <QDir>
#include <QFile>
#include <QProcess>
#include <QRegularExpression>
#include <QStandardPaths>

using namespace Qt::StringLiterals;

static const QString installedEntry = u"orvo-messenger.desktop"_s;

bool hasInstalledEntry()
{
    return !QStandardPaths::locate(QStandardPaths::ApplicationsLocation, installedEntry).isEmpty();
}

bool isInstalled()
{
    const QFileInfo own(
        QCoreApplication::applicationDirPath() + u"/../../share/applications/"_s + installedEntry);
    const QStringList known
        = QStandardPaths::locateAll(QStandardPaths::ApplicationsLocation, installedEntry);
    return own.exists() && std::ranges::any_of(known, [&](const QString& entry) {
        return QFileInfo(entry).canonicalFilePath() == own.canonicalFilePath();
    });
}

// Quotes a program's path for a desktop entry: escaped for the command line, then for the entry.
static QString quoted(QString path)
{
    static const QRegularExpression special(u"([\"`$\\\\])"_s);
    path.replace(special, u"\\\\1"_s).replace(u'\\', u"\\\\"_s).replace(u'%', u"%%"_s);
    return u'"' + path + u'"';
}

// Checks the cache that update-desktop-database creates.
static bool isKnownToDesktop(const QString& applicationsFolder)
{
    QFile cache(applicationsFolder + u"/mimeinfo.cache"_s);
    return cache.open(QFile::ReadOnly) && cache.readAll().contains("x-scheme-handler/orvo=");
}

void registerUrlScheme(const QString& applicationsFolder, const QString& executable)
{
    QFile installed(u":/orvo.desktop"_s);
    if (!installed.open(QFile::ReadOnly))
        return;
    QByteArray entry
        = installed.readAll().replace("Exec=orvo", "Exec=" + quoted(executable).toUtf8());
    if (isTest()) // the menu would start it without its local back end
        entry += "NoDisplay=true\n";

    const QString path = applicationsFolder + u"/orvo.desktop"_s;
    QFile current(path);
    const bool isWritten = current.open(QFile::ReadOnly) && current.readAll() == entry;
    if (isWritten && isKnownToDesktop(applicationsFolder))
        return;

    if (!isWritten && (!QDir().mkpath(applicationsFolder) || !replaceFile(path, entry))) {
        logWarning(u"Links can't open Orvo, because this file can't be written: "_s + path);
        return;
    }
    // If this tool isn't installed yet, the next start tries again.
    QProcess::startDetached(u"update-desktop-database"_s, {applicationsFolder});
}

void removeUrlScheme(const QString& applicationsFolder)
{
    if (QFile::remove(applicationsFolder + u"/orvo.desktop"_s))
        QProcess::startDetached(u"update-desktop-database"_s, {applicationsFolder});
}

void installIcon(const QString& dataFolder)
{
    const QString folder = dataFolder + u"/icons/hicolor/scalable/apps"_s;
    const QString path = folder + u"/orvo.svg"_s;
    QFile icon(u":/assets/images/svg/qv_signet.svg"_s);
    const QByteArray content = icon.open(QFile::ReadOnly) ? icon.readAll() : QByteArray();
    QFile current(path);
    if (current.open(QFile::ReadOnly) && current.readAll() == content)
        return;
    if (content.isEmpty() || !QDir().mkpath(folder) || !replaceFile(path, content))
        logWarning(u"The icon can't be written: "_s + path);
}
