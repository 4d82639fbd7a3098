import QtQuick

// The presence icon that all group conversations have.
PresenceStatusIcon {
    status: 7 // PresenceStatus::conference
}
