#include "core/platform/mobile_platform.h"

#include <QByteArrayList>

// Plasma Mobile sets QT_QUICK_CONTROLS_MOBILE, and so can users. Phosh doesn't, so it is recognised
// by its name.
static bool readMobilePlatform()
{
    static constexpr auto choice = "QT_QUICK_CONTROLS_MOBILE";
    if (qEnvironmentVariableIsSet(choice))
        return QByteArrayList{"1", "true"}.contains(qgetenv(choice));
    return qgetenv("XDG_CURRENT_DESKTOP").split(':').contains("Phosh");
}

bool isMobilePlatform()
{
    static const bool isMobile = readMobilePlatform();
    return isMobile;
}
