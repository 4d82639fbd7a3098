import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// One step of a StepperList.
RowLayout {
    id: root

    required property int number
    required property bool isCompleted
    required property bool isActive
    required property string label

    readonly property bool isPending: !isCompleted && !isActive

    spacing: 16

    Rectangle {
        implicitWidth: 40
        implicitHeight: 40
        radius: 20
        color: root.isPending ? "transparent" : AppTheme.brandYellow
        border.width: root.isPending ? 1 : 0
        border.color: FormColors.pendingStep

        SvgIcon {
            anchors.centerIn: parent
            visible: root.isCompleted
            icon: IconAssets.tick_big
            size: 20
            Accessible.role: Accessible.Graphic
            Accessible.name: qsTr("Completed")
        }

        AppText {
            anchors.centerIn: parent
            visible: !root.isCompleted
            text: root.number
            style: root.isActive ? AppTextStyles.bold14 : AppTextStyles.regular14.withColor(FormColors.disabledText)
        }
    }

    AppText {
        Layout.fillWidth: true
        text: root.label
        style: root.isPending ? AppTextStyles.regular14 : AppTextStyles.semiBold14
        wrapMode: Text.Wrap
        maximumLineCount: 4
        elide: Text.ElideRight
    }
}
