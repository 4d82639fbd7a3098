pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// Offers to copy the value that it shows: with a button beside it or, on phones, in a sheet.
RowLayout {
    id: root

    // Gives the text to copy.
    required property var value
    property string what: value() // is copied, for screen readers
    property bool canCopy: true
    property list<QtObject> extraEntries // of the sheet
    property bool isRow: false // which a phone makes as wide as its page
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
            // Only the icon fades: screen readers find the button at any time.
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
