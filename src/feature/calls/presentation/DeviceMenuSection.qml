pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Calls
import Orvo.Ui

// Lists the devices of one kind and ticks the device that the call uses.
Column {
    id: root

    required property string title
    required property int kind // a MediaDeviceOption::Kind
    required property CallControlsCubit cubit

    readonly property real space: AppTheme.isMobilePlatform ? 12 : 8

    readonly property bool isEmpty: {
        for (let i = 0; i < rows.count; ++i) {
            if (rows.itemAt(i)?.item.kind === kind)
                return false;
        }
        return true;
    }

    signal deviceChosen

    Layout.fillWidth: true

    AppText {
        leftPadding: root.space
        topPadding: 2 * root.space + style.halfLeading
        bottomPadding: root.space - style.halfLeading
        text: root.title
        style: AppTextStyles.regular14.withColor(AppTheme.darkGrey)
    }

    AppText {
        visible: root.isEmpty
        leftPadding: root.space
        topPadding: root.space + style.halfLeading
        bottomPadding: root.space - style.halfLeading
        text: qsTr("None", "no device")
        style: AppTextStyles.regular14
    }

    Repeater {
        id: rows

        model: root.cubit.devices

        KitTapArea {
            id: row

            required property var item
            readonly property string name: {
                if (AppTheme.isMobilePlatform && item.isFront)
                    return qsTr("Front camera");
                return AppTheme.isMobilePlatform && item.isBack ? qsTr("Back camera") : item.label;
            }

            visible: item.kind === root.kind
            width: parent?.width ?? 0 // null while the row is being removed
            text: name
            padding: root.space
            action: () => {
                root.cubit.select(item);
                root.deviceChosen();
            }
            Accessible.role: Accessible.RadioButton
            Accessible.checkable: true
            Accessible.checked: item.isSelected

            contentItem: RowLayout {
                AppText {
                    text: row.name
                    style: AppTextStyles.regular14
                    maximumLineCount: AppTheme.isMobilePlatform ? 2 : 1
                    wrapMode: Text.Wrap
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
                color: row.isTouched || row.visualFocus ? AppTheme.greyBackground : "transparent"
            }
        }
    }
}
