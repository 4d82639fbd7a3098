import QtQuick

import Orvo.Ui

// The filled button. AppTheme has other variants, such as `dangerButton` for destructive actions.
KitFlatButton {
    id: root

    property buttonVariantTheme variant: AppTheme.primaryButton
    property bool small: false
    property string leadingIcon
    property string trailingIcon

    style: small ? variant.small : variant.large
    horizontalPadding: 16
    verticalPadding: small ? 8 : 16

    // Scrolls to the button when loading starts: Enter in a field submits a long form while the
    // button may be out of view.
    readonly property ScrollIntoView loadingScroll: ScrollIntoView {
        item: root
        isShown: root.loading
    }

    contentItem: Item {
        implicitWidth: label.implicitWidth
        implicitHeight: label.implicitHeight

        KitButtonLabel {
            id: label

            anchors.fill: parent
            text: root.text
            style: root.style.textStyle
            leadingIcon: root.leadingIcon
            trailingIcon: root.trailingIcon
            opacity: root.loading ? 0 : 1

            Behavior on opacity {
                NumberAnimation {
                    duration: 150
                }
            }
        }

        Loader {
            anchors.centerIn: parent
            active: label.opacity < 1
            opacity: 1 - label.opacity
            sourceComponent: KitLoader { }
        }
    }
}
