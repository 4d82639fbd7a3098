#include "core/platform/local_time_zone.h"

#include <QFileInfo>
#include <QFileSystemWatcher>

// Returns "Europe/Warsaw" if the file is a link to "/usr/share/zoneinfo/Europe/Warsaw". Empty if it
// isn't a link into such a folder.
static QByteArray nameOf(const QString& zoneFile)
{
    static const auto folder = QStringLiteral("/zoneinfo/");
    const QString target = QFile::symLinkTarget(zoneFile);
    const qsizetype begin = target.indexOf(folder);
    return begin < 0 ? QByteArray() : target.mid(begin + folder.size()).toLocal8Bit();
}

void setTimeZoneVariable(const QString& zoneFile)
{
    const QByteArray name = nameOf(zoneFile);
    if (!name.isEmpty() && !qEnvironmentVariableIsSet("TZ"))
        qputenv("TZ", name);
}

void followLocalTimeZone(QObject* owner, const QString& zoneFile)
{
    const auto* folder = new QFileSystemWatcher({QFileInfo(zoneFile).path()}, owner);
    QObject::connect(folder, &QFileSystemWatcher::directoryChanged, owner,
        [zoneFile, former = nameOf(zoneFile)]() mutable {
            const QByteArray name = nameOf(zoneFile);
            if (name.isEmpty() || qgetenv("TZ") != former) // the user has set TZ
                return;
            qputenv("TZ", name);
            former = name;
        });
}
