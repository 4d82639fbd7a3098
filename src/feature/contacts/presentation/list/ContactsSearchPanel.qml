import QtQuick
import QtQuick.Layouts

import Orvo.Contacts
import Orvo.Ui

// The title, search and buttons above the contact tree.
ColumnLayout {
    id: root

    required property ContactsViewCubit cubit

    signal treeFocusRequested

    function clearSearch() {
        field.clearSearch();
    }

    spacing: 12

    RowLayout {
        spacing: 0

        SvgIcon {
            icon: IconAssets.contacts
        }

        AppText {
            text: qsTr("Contacts")
            style: AppTextStyles.semiBold16
            maximumLineCount: 2
            elide: Text.ElideRight
            Layout.fillWidth: true
            Layout.leftMargin: 16
            Layout.rightMargin: 4
        }

        CircleIconButton {
            diameter: 32
            iconSize: 16
            icon: IconAssets.add_small
            text: qsTr("Add contact")
            action: () => AppNavigator.pushRequested("addContactDialog", undefined)
        }
    }

    ContactsSearchField {
        id: field

        cubit: root.cubit
        onTreeFocusRequested: root.treeFocusRequested()
        Layout.fillWidth: true
    }

    RowLayout {
        spacing: 8

        ChosenContactsChip {
            visible: root.cubit.state.isChoosing
            count: root.cubit.state.chosenCount
            action: () => root.cubit.toggleGroupChatSelection()
            Layout.fillWidth: true
            Layout.preferredWidth: 1
        }

        NewGroupChatButton {
            isChoosing: root.cubit.state.isChoosing
            loading: root.cubit.state.isCreating
            enabled: !root.cubit.state.isLoading && (!isChoosing || root.cubit.state.chosenCount > 0)
            action: () => isChoosing ? root.cubit.confirmGroupChatSelection() : root.cubit.toggleGroupChatSelection()
            Layout.fillWidth: true
            Layout.preferredWidth: 1
        }
    }
}
