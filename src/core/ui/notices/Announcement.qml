pragma ComponentBehavior: Bound

import QtQml.Models
import QtQuick

// What screen readers say at once, wherever the keyboard is: each text that appears while its place
// is in sight. It stays for a while, for they ask for it later.
Item {
    id: root

    readonly property int most: 20 // while one comes after the other

    property string text
    property bool isForgetting: false
    readonly property string appeared: visible ? text : ""

    function say(words: string): void {
        if (said.count === most)
            said.remove(0);
        said.append({
            words: words
        });
        forgetting.restart();
    }

    // What leaves a hidden view would count as appearing once more.
    function forget(): void {
        isForgetting = true;
        said.clear();
        isForgetting = false;
    }

    onAppearedChanged: appearing.restart()
    onVisibleChanged: {
        if (!visible)
            forget();
    }
    Component.onDestruction: forget()

    Repeater {
        model: ListModel {
            id: said
        }

        Item {
            required property string words

            visible: !root.isForgetting
            Accessible.role: Accessible.Notification
            Accessible.name: words
        }
    }

    // What has closed meanwhile is hidden, but keeps its text, or is gone with this timer.
    Timer {
        id: appearing

        interval: 0
        onTriggered: {
            if (root.visible && root.appeared !== "")
                root.say(root.appeared);
        }
    }

    Timer {
        id: forgetting

        interval: 10000
        onTriggered: root.forget()
    }
}
