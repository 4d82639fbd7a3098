import QtQuick

import Orvo.Ui

// The outlined button.
KitFlatButton {
    id: root

    property buttonVariantTheme variant: AppTheme.outlinedButton
    property bool small: false
    property string leadingIcon

    style: small ? variant.small : variant.large
    horizontalPadding: 16
    verticalPadding: small ? 8 : 16

    contentItem: Item {
        implicitWidth: label.implicitWidth
        implicitHeight: label.implicitHeight

        KitButtonLabel {
            id: label

            anchors.fill: parent
            visible: !root.loading
            text: root.text
            style: root.style.textStyle
            leadingIcon: root.leadingIcon
        }

        Loader {
            anchors.centerIn: parent
            active: root.loading
            sourceComponent: KitLoader { }
        }
    }
}
