import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// A button's label between its two icons, in the button's colour.
Item {
    id: root

    required property string text
    required property textStyle style
    property string leadingIcon
    property string trailingIcon

    implicitWidth: row.implicitWidth
    implicitHeight: row.implicitHeight

    RowLayout {
        id: row

        anchors.centerIn: parent
        width: Math.min(implicitWidth, root.width)
        spacing: 8

        // Stays in the layout without an icon, so that the spacing remains the same.
        ThemedSvgIcon {
            icon: root.leadingIcon
            size: icon ? 24 : 0
        }
        InheritedColorText {
            Layout.fillWidth: true
            style: root.style
            text: root.text
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
            maximumLineCount: 2
            elide: Text.ElideRight
            Accessible.ignored: true
        }
        ThemedSvgIcon {
            icon: root.trailingIcon
            size: icon ? 24 : 0
        }
    }
}
