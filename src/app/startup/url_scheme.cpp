#include "app/startup/url_scheme.h"

#include "core/log/log.h"
#include "core/platform/files/replace_file.h"

#include <QDir>
#include <QFile>
#include <QProcess>
#include <QRegularExpression>

using namespace Qt::StringLiterals;

// As a desktop entry wants a program's path: escaped for the command, then for the entry.
static QString quoted(QString path)
{
    static const QRegularExpression special(u"([\"`$\\\\])"_s);
    path.replace(special, u"\\\\1"_s).replace(u'\\', u"\\\\"_s).replace(u'%', u"%%"_s);
    return u'"' + path + u'"';
}

// What update-desktop-database made of the entries.
static bool isKnownToDesktop(const QString& applicationsFolder)
{
    QFile cache(applicationsFolder + u"/mimeinfo.cache"_s);
    return cache.open(QFile::ReadOnly) && cache.readAll().contains("x-scheme-handler/orvo=");
}

void registerUrlScheme(const QString& applicationsFolder, const QString& executable)
{
    // Phosh hides programs that don't say that they fit a phone.
    const QByteArray entry = u"[Desktop Entry]\n"
                             "Type=Application\n"
                             "Name=Orvo\n"
                             "Exec=%1 %u\n"
                             "Icon=orvo\n"
                             "Categories=Network;InstantMessaging;\n"
                             "MimeType=x-scheme-handler/orvo;\n"
                             "X-Purism-FormFactor=Workstation;Mobile;\n"_s.arg(quoted(executable))
                                 .toUtf8();

    const QString path = applicationsFolder + u"/orvo.desktop"_s;
    QFile current(path);
    const bool isWritten = current.open(QFile::ReadOnly) && current.readAll() == entry;
    if (isWritten && isKnownToDesktop(applicationsFolder))
        return;

    if (!isWritten && (!QDir().mkpath(applicationsFolder) || !replaceFile(path, entry))) {
        logWarning(u"Links can't open Orvo, for this can't be written: "_s + path);
        return;
    }
    // Where it isn't installed yet, the next start tries again.
    QProcess::startDetached(u"update-desktop-database"_s, {applicationsFolder});
}

void installIcon(const QString& dataFolder)
{
    const QString folder = dataFolder + u"/icons/hicolor/scalable/apps"_s;
    const QString path = folder + u"/orvo.svg"_s;
    QFile icon(u":/assets/images/svg/qv_signet.svg"_s);
    if (QFileInfo(path).size() == icon.size())
        return;
    if (!icon.open(QFile::ReadOnly) || !QDir().mkpath(folder) || !replaceFile(path, icon.readAll()))
        logWarning(u"The icon can't be written: "_s + path);
}
