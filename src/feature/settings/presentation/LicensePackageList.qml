pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Settings
import Orvo.Ui

// The packages, sorted by name. Arrow keys move through the list, and Enter opens a package.
FocusScope {
    id: root

    required property QtObject packages
    required property Component head // the title and the back button

    signal opened(string name)

    ColumnLayout {
        anchors.fill: parent
        spacing: AppTheme.isMobilePlatform ? 8 : 24

        LazyView {
            view: root.head
            Layout.fillWidth: true
        }

        KeyboardList {
            id: list

            focus: true
            model: root.packages
            rowHeight: 44
            Layout.fillWidth: true
            Layout.fillHeight: true
            Layout.leftMargin: 24
            Layout.rightMargin: 24
            Layout.bottomMargin: 24
            Accessible.role: Accessible.List
            Accessible.name: qsTr("Used Licenses")

            AppScrollBar.vertical: AppScrollBar {}

            delegate: KitTapArea {
                id: row

                required property licensePackageRow item

                width: list.width - 12
                height: list.rowHeight
                focusPolicy: Qt.ClickFocus // arrow keys move the focus from row to row
                hasShownFocus: activeFocus && list.focusShown
                text: item.name + " (" + item.entryCount + ")"
                action: () => root.opened(item.name)
                Accessible.role: Accessible.ListItem

                background: Rectangle {
                    radius: 12
                    color: row.isTouched ? AppTheme.greyBackground : "transparent"

                    FocusFrame {
                        anchors.fill: parent
                        visible: row.hasShownFocus
                        radius: 12
                        distance: 0
                    }
                }

                contentItem: Row {
                    leftPadding: 12
                    spacing: 4

                    AppText {
                        anchors.verticalCenter: parent.verticalCenter
                        style: AppTextStyles.regular16
                        text: row.item.name
                        Accessible.ignored: true
                    }

                    AppText {
                        anchors.verticalCenter: parent.verticalCenter
                        style: AppTextStyles.regular16.withColor(AppTheme.greyText)
                        text: "(" + row.item.entryCount + ")"
                        Accessible.ignored: true
                    }
                }
            }
        }
    }
}
