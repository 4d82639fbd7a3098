pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Calls
import Orvo.Ui

// The devices of one kind, with a tick at the one that the call uses.
Column {
    id: root

    required property string title
    required property int kind // of MediaDeviceOption
    required property CallControlsCubit cubit

    Layout.fillWidth: true

    AppText {
        padding: 8
        text: root.title
        style: AppTextStyles.regular14.withColor(AppTheme.darkGrey)
    }

    Repeater {
        model: root.cubit.devices

        KitTapArea {
            id: row

            required property var item

            visible: item.kind === root.kind
            width: parent?.width ?? 0 // gone before the device is
            text: item.label
            padding: 8
            action: () => root.cubit.select(item)
            Accessible.role: Accessible.RadioButton
            Accessible.checkable: true
            Accessible.checked: item.isSelected

            contentItem: RowLayout {
                AppText {
                    text: row.item.label
                    style: AppTextStyles.regular14
                    maximumLineCount: 1
                    elide: Text.ElideRight
                    Layout.fillWidth: true
                    Accessible.ignored: true
                }
                SvgIcon {
                    opacity: row.item.isSelected ? 1 : 0
                    icon: IconAssets.tick_big
                    size: 24
                }
            }

            background: Rectangle {
                radius: 8
                color: row.hovered || row.visualFocus ? AppTheme.greyBackground : "transparent"
            }
        }
    }
}
