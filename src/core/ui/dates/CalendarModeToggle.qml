import QtQuick

import Orvo.Ui

// The title of a calendar, with the shown month. A click switches between days and years.
KitTapArea {
    id: root

    property bool isYearView: false

    isToggle: true
    implicitHeight: 52
    topInset: 6
    bottomInset: 6
    Accessible.name: text + ", " + qsTr("Select year")

    contentItem: Item {
        implicitWidth: title.implicitWidth + 8 + circle.width

        AppText {
            id: title

            anchors.verticalCenter: parent.verticalCenter
            width: Math.min(Math.ceil(implicitWidth), root.width - 8 - circle.width)
            text: root.text
            style: AppTheme.datePicker.monthStyle
            elide: Text.ElideRight
            Accessible.ignored: true
        }

        Rectangle {
            id: circle

            anchors.verticalCenter: parent.verticalCenter
            x: title.width + 8
            width: 36
            height: 36
            radius: 18
            color: AppTheme.greyBackground

            ExpandChevron {
                anchors.centerIn: parent
                icon: IconAssets.chevron_down
                expanded: root.isYearView
                duration: 200
            }
        }
    }
}
