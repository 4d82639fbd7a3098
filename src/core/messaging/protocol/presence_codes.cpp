#include "core/messaging/protocol/presence_codes.h"

PresenceStatus presenceFromProtocolStatus(QVUserStatus status)
{
    switch (status) {
    case QVUserStatus::statusAvail:
    case QVUserStatus::statusAvailDescr:
        return PresenceStatus::available;
    case QVUserStatus::statusBusy:
    case QVUserStatus::statusBusyDescr:
        return PresenceStatus::beRightBack;
    case QVUserStatus::statusDnd:
    case QVUserStatus::statusDndDescr:
        return PresenceStatus::doNotDisturb;
    case QVUserStatus::statusInvisible:
    case QVUserStatus::statusInvisibleDescr:
        return PresenceStatus::invisible;
    case QVUserStatus::statusTalkToMe:
    case QVUserStatus::statusTalkToMeDescr:
        return PresenceStatus::chatWithMe;
    case QVUserStatus::statusAiBot:
        return PresenceStatus::aibot;
    case QVUserStatus::statusBlocked:
        return PresenceStatus::ignored;
    case QVUserStatus::statusNotAvail:
    case QVUserStatus::statusNotAvailDescr:
    case QVUserStatus::statusAdvert:
    case QVUserStatus::statusAdvertDescr:
    case QVUserStatus::statusUseLastStatus:
    case QVUserStatus::statusMuted:
    case QVUserStatus::statusHidden:
    case QVUserStatus::statusUseLastStatusDescr:
    case QVUserStatus::statusZimbrelOnline:
        break;
    }
    return PresenceStatus::unavailable;
}

QVUserStatus protocolStatus(PresenceStatus status)
{
    switch (status) {
    case PresenceStatus::available:
        return QVUserStatus::statusAvail;
    case PresenceStatus::beRightBack:
        return QVUserStatus::statusBusy;
    case PresenceStatus::chatWithMe:
        return QVUserStatus::statusTalkToMe;
    case PresenceStatus::doNotDisturb:
        return QVUserStatus::statusDnd;
    case PresenceStatus::ignored:
        return QVUserStatus::statusBlocked;
    case PresenceStatus::invisible:
        return QVUserStatus::statusInvisible;
    case PresenceStatus::aibot:
        return QVUserStatus::statusAiBot;
    case PresenceStatus::unavailable:
    case PresenceStatus::conference:
        return QVUserStatus::statusNotAvail;
    }
    Q_UNREACHABLE();
}
