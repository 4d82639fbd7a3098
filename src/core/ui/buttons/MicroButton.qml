import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// A small coloured button. While it is loading, it shrinks to the width of its spinner.
KitFlatButton {
    id: root

    property microButtonColors colors: AppTheme.microButtons.yellow
    property string icon
    property real iconSize: 20

    style: AppTheme.microButtons.style
    fillColor: {
        if (action === null)
            return AppTheme.microButtons.disabledFill;
        return isTouched ? colors.hovered : colors.normal;
    }
    contentColor: colors.content
    horizontalPadding: 16
    verticalPadding: 8

    contentItem: Item {
        implicitWidth: row.implicitWidth
        implicitHeight: row.implicitHeight
        clip: resizing.running

        RowLayout {
            id: row

            anchors.centerIn: parent
            width: resizing.running ? implicitWidth : Math.min(implicitWidth, parent.width)
            spacing: 8

            Loader {
                active: root.loading
                visible: active
                sourceComponent: KitLoader {
                    size: 18
                }
            }
            ThemedSvgIcon {
                visible: root.icon !== "" && !root.loading
                icon: root.icon
                size: root.iconSize
            }
            InheritedColorText {
                Layout.fillWidth: true
                visible: !root.loading
                style: root.style.textStyle
                text: root.text
                wrapMode: Text.Wrap
                maximumLineCount: 2
                elide: Text.ElideRight
                Accessible.ignored: true
            }
        }
    }

    Behavior on implicitWidth {
        NumberAnimation {
            id: resizing

            duration: 150
        }
    }
}
