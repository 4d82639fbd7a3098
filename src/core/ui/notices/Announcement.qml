pragma ComponentBehavior: Bound

import QtQml.Models
import QtQuick

// Makes screen readers read each new text at once, independent of the focus, while this item is
// visible. The texts exist for ten seconds, because screen readers request them later.
Item {
    id: root

    readonly property int maxTexts: 20 // beyond this number, the oldest text is removed

    property string text
    property bool isClearing: false
    readonly property string appeared: visible ? text : ""

    function say(words: string): void {
        if (said.count === maxTexts)
            said.remove(0);
        said.append({
            words: words
        });
        clearTimer.restart();
    }

    // Hides the texts before it removes them. Otherwise screen readers would read the texts of a
    // hidden view again.
    function clear(): void {
        isClearing = true;
        said.clear();
        isClearing = false;
    }

    onAppearedChanged: announceTimer.restart()
    onVisibleChanged: {
        if (!visible)
            clear();
    }
    Component.onDestruction: clear()

    Repeater {
        model: ListModel {
            id: said
        }

        Item {
            required property string words

            visible: !root.isClearing
            Accessible.role: Accessible.Notification
            Accessible.name: words
        }
    }

    // Waits for the event loop, so that a notice that closes at once isn't read.
    Timer {
        id: announceTimer

        interval: 0
        onTriggered: {
            if (root.visible && root.appeared !== "")
                root.say(root.appeared);
        }
    }

    Timer {
        id: clearTimer

        interval: 10000
        onTriggered: root.clear()
    }
}
