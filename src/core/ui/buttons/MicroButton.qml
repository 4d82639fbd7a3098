import QtQuick

import Orvo.Ui

// The small coloured button. It shrinks to its loader.
KitFlatButton {
    id: root

    property microButtonColors colors: AppTheme.microButtons.yellow
    property string icon
    property real iconSize: 20

    style: AppTheme.microButtons.style
    fillColor: {
        if (action === null)
            return AppTheme.microButtons.disabledFill;
        return hovered ? colors.hovered : colors.normal;
    }
    contentColor: colors.content
    horizontalPadding: 16
    verticalPadding: 8
    clip: true

    contentItem: Item {
        implicitWidth: row.width
        implicitHeight: row.height

        Row {
            id: row

            anchors.centerIn: parent
            spacing: 8

            Loader {
                active: root.loading
                visible: active
                sourceComponent: KitLoader {
                    size: 18
                }
            }
            Loader {
                active: root.icon !== "" && !root.loading
                visible: active
                sourceComponent: ThemedSvgIcon {
                    icon: root.icon
                    size: root.iconSize
                }
            }
            InheritedColorText {
                anchors.verticalCenter: parent.verticalCenter
                visible: !root.loading
                style: root.style.textStyle
                text: root.text
                maximumLineCount: 2
                elide: Text.ElideRight
                Accessible.ignored: true
            }
        }
    }

    Behavior on implicitWidth {
        NumberAnimation {
            duration: 150
        }
    }
}
