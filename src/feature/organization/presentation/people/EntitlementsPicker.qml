pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Organization
import Orvo.Ui

// Sets whether a person may contact more groups than the other members of their group.
ColumnLayout {
    id: root

    required property string question
    required property bool isSpecific
    required property reachableGroups reachable // groups that all members of the person's group may contact
    required property var selectedGroups
    property var choose: null // called with the new value of `isSpecific`

    signal groupsChosen(ids: var)

    // Called when `reachable` or `selectedGroups` have changed, for example after a move to another
    // group.
    function showGroups() {
        (picker.item as GroupPicker)?.show();
    }

    spacing: 24

    AppText {
        style: AppTextStyles.regular16
        text: root.question
        wrapMode: Text.Wrap
        Layout.fillWidth: true
    }

    Row {
        spacing: 40

        RadioRow {
            question: root.question
            label: qsTr("same as group")
            value: false
            groupValue: root.isSpecific
            action: root.choose
        }

        RadioRow {
            question: root.question
            label: qsTr("specific")
            value: true
            groupValue: root.isSpecific
            action: root.choose
        }
    }

    LazyView {
        id: picker

        active: root.isSpecific
        visible: active
        Layout.fillWidth: true
        Layout.preferredHeight: Math.min(450, implicitHeight)
        view: GroupPicker {
            title: qsTr("Groups to contact:")
            lockedIds: root.reachable.ids
            areAllLocked: root.reachable.areAll
            selectedIds: root.selectedGroups
            onChosen: ids => root.groupsChosen(ids)
        }
    }
}
