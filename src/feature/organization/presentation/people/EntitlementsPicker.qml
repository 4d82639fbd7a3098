pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Organization
import Orvo.Ui

// Whether somebody may contact more groups than the own one may.
ColumnLayout {
    id: root

    required property string question
    required property bool isSpecific
    required property reachableGroups reachable // through the own group
    required property var selectedGroups
    property var choose: null // given whether it is specific

    signal groupsChosen(ids: var)

    // After the person has come into another group.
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
