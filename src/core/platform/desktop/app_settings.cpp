#include "core/platform/desktop/app_settings.h"

#include "core/log/log.h"

#include <QProcess>
#include <QStandardPaths>

using namespace Qt::StringLiterals;

bool openAppSettings()
{
    // The settings programs of Plasma Mobile, Phosh and Plasma.
    for (const auto& program :
        {u"plasma-settings"_s, u"gnome-control-center"_s, u"systemsettings"_s}) {
        const QString path = QStandardPaths::findExecutable(program);
        if (!path.isEmpty() && QProcess::startDetached(path, {}))
            return true;
    }
    logWarning(u"This desktop has no known settings program"_s);
    return false;
}
