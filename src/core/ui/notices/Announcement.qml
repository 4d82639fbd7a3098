pragma ComponentBehavior: Bound

import QtQml.Models
import QtQuick

// What screen readers say at once, wherever the keyboard is: each text that appears while its place
// is in sight. It stays for a while, for they ask for it later.
Item {
    id: root

    readonly property int maxTexts: 20 // while one comes after the other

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

    // What leaves a hidden view would count as announceTimer once more.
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

    // What has closed meanwhile is hidden, but keeps its text, or is gone with this timer.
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
