pragma Singleton

import QtQuick

// The colours of avatars without a picture, and of the member count on group avatars.
QtObject {
    readonly property color placeholder: "#cfcdd4"
    readonly property color placeholderIcon: "#efeef1"
    readonly property color memberCount: "#5e576f"
}
