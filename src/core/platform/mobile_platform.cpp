#include "core/platform/mobile_platform.h"

#include <QByteArrayList>

// Plasma Mobile says so in a variable, which anybody can set. Phosh only has its own name.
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
