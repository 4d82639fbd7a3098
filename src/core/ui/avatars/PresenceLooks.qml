pragma Singleton

import QtQuick

// The icon and the name of each PresenceStatus.
QtObject {
    readonly property var icons: [
        IconAssets.status_available,
        IconAssets.status_unavailable,
        IconAssets.status_brb,
        IconAssets.status_chat_with_me,
        IconAssets.status_do_not_disturb,
        IconAssets.status_ignored,
        IconAssets.status_invisible,
        IconAssets.status_conference,
        IconAssets.status_aibot
    ]
    readonly property var names: [
        qsTr("Available"),
        qsTr("Unavailable"),
        qsTr("Be right back"),
        qsTr("Chatting"),
        qsTr("Do not disturb"),
        qsTr("Ignored"),
        qsTr("Invisible"),
        qsTr("Group conversation"),
        qsTr("AI Assistant")
    ]
}
