pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// Shows a value that can be copied: with a button beside it or, on phones, in a sheet.
RowLayout {
    id: root

    // A function that returns the text to copy.
    required property var value
    property string what: value() // the copied value as screen readers name it
    property bool canCopy: true
    property list<QtObject> extraEntries // of the phone's sheet
    property bool isRow: false // on phones, a row is as wide as the page
    default property alias content: valueBox.content

    spacing: 8

    HoverHandler {
        id: hover
    }

    ContentBox {
        id: valueBox

        Layout.fillWidth: true
        Layout.maximumWidth: root.isRow && AppTheme.isMobilePlatform ? Number.POSITIVE_INFINITY : implicitWidth

        data: Loader {
            anchors.fill: parent
            z: 1
            active: AppTheme.isMobilePlatform && root.canCopy
            onActiveChanged: open()
            Component.onCompleted: open()

            function open() {
                if (!active)
                    return;
                setSource("CopyOnTap.qml", {
                    value: () => root.value()
                });
                item.extraEntries = Qt.binding(() => root.extraEntries); // qmllint disable
            }
        }
    }

    KitTapArea {
        id: button

        visible: root.canCopy && !AppTheme.isMobilePlatform
        text: qsTr("Copy")
        Accessible.description: root.what
        action: () => {
            Clipboard.copyText(root.value());
            confirmation.restart();
        }

        contentItem: SvgIcon {
            icon: IconAssets.copy
            size: 16
            // Only the icon fades, so that screen readers always find the button.
            opacity: hover.hovered || button.visualFocus || confirmation.running ? 1 : 0

            Behavior on opacity {
                NumberAnimation {
                    duration: 200
                }
            }
        }

        Timer {
            id: confirmation

            interval: 500
        }

        Announcement {
            text: confirmation.running ? qsTr("Copied") : ""
        }

        LazyView {
            anchors.horizontalCenter: parent.horizontalCenter
            anchors.bottom: parent.top
            anchors.bottomMargin: 4
            active: confirmation.running

            view: ContentBox {
                horizontalPadding: 8
                verticalPadding: 4

                background: Item {
                    BoxShadow {
                        anchors.fill: parent
                        radius: 4
                        shadow: AppTheme.bubbleShadow
                    }
                    Rectangle {
                        anchors.fill: parent
                        radius: 4
                        color: AppTheme.white
                    }
                }

                AppText {
                    id: label

                    style: AppTextStyles.semiBold12.withColor(AppTheme.darkGrey)
                    text: qsTr("Copied")
                }
            }
        }
    }
}
