import QtQuick

// The presence icon of all group conversations.
PresenceStatusIcon {
    status: 7 // PresenceStatus::conference
}
