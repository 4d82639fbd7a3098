pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Ui

// A text that cross-fades when it changes.
Item {
    id: root

    property string text
    property textStyle style: AppTextStyles.regular14
    property int duration: 150
    property bool isGrowing: false // also scales the texts while they fade
    property int maximumLineCount: 1
    property int horizontalAlignment: Text.AlignLeft

    property real progress: 1 // opacity of the new text

    component Line: AppText {
        width: parent.width
        style: root.style
        horizontalAlignment: root.horizontalAlignment
        maximumLineCount: root.maximumLineCount
        wrapMode: maximumLineCount > 1 ? Text.Wrap : Text.NoWrap
        elide: Text.ElideRight
        scale: root.isGrowing ? opacity : 1
        transformOrigin: horizontalAlignment === Text.AlignRight ? Item.Right : Item.Center
        Accessible.ignored: true
    }

    implicitWidth: now.implicitWidth
    implicitHeight: now.implicitHeight
    Accessible.role: Accessible.StaticText
    Accessible.name: text

    onTextChanged: {
        before.text = now.text;
        now.text = text;
        change.restart();
    }

    Line {
        id: before

        opacity: 1 - root.progress
        visible: opacity > 0
    }

    Line {
        id: now

        opacity: root.progress
    }

    NumberAnimation {
        id: change

        target: root
        property: "progress"
        from: 0
        to: 1
        duration: root.duration
    }
}
