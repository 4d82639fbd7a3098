pragma ComponentBehavior: Bound

import QtQml.Models
import QtQuick

// What screen readers say at once, wherever the keyboard is: each text that appears while its place
// is in sight. It stays for a while, for they ask for it later.
Item {
    id: root

    property string text
    property bool isForgetting: false
    readonly property string appeared: visible ? text : ""

    function say(words: string): void {
        said.append({
            words: words
        });
        forgetting.restart();
    }

    function sayAppeared(): void {
        if (appeared !== "")
            say(appeared);
    }

    // What leaves a hidden view would count as appearing once more.
    function forget(): void {
        isForgetting = true;
        said.clear();
        isForgetting = false;
    }

    onAppearedChanged: Qt.callLater(sayAppeared)
    onVisibleChanged: {
        if (!visible)
            forget();
    }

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

    Timer {
        id: forgetting

        interval: 10000
        onTriggered: root.forget()
    }
}
