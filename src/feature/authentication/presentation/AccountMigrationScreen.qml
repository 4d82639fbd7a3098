pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Authentication
import Orvo.Ui

ColumnLayout {
    id: root

    required property SignInCubit cubit

    spacing: 16

    AppText {
        Layout.fillWidth: true
        style: AppTextStyles.bold26
        text: qsTr("Account migration to Orvo")
        wrapMode: Text.Wrap
        Accessible.role: Accessible.Heading
    }

    TaggedText {
        Layout.fillWidth: true
        style: AppTextStyles.regular14
        text: qsTr("Accept an invitation from a company/organization if you were expecting it.\n\n<bold>WARNING:</bold> By accepting this invitation, your existing QV account will be linked to the selected company/organization, and your existing QV number will be placed within this organization's structure, and <underline>this action cannot be undone!</underline> From this point, the company's/organization's Administrator will be able, among other things, to delete your QV account along with the chat archive, e.g., after the end of cooperation. The Administrator will also be able to label the account with your name and surname, but if you do not wish this, mark in the account settings to make only your nickname publicly visible.\n\nMake sure you definitely want to transfer your QV account to this company/organization. If you have doubts, contact the organization and ask to create a separate Orvo account solely for cooperation with this entity.")
    }

    PageLoader {
        visible: AppTheme.isMobilePlatform && root.cubit.state.migration.isLoadingInvitations
        Layout.alignment: Qt.AlignHCenter
    }

    Column {
        spacing: 16
        Layout.fillWidth: true

        Repeater {
            model: root.cubit.invitations

            RadioRowWithSubtitle {
                id: row

                required property migrationInvitation item
                required property int index

                width: parent?.width ?? 0 // the parent is null while the row is destroyed
                title: item.organizationName
                subtitle: qsTr("Inviting person: %1").arg(AppTheme.isMobilePlatform ? `(${item.inviterNumber}) ${item.inviterName}`.trim() : `${item.inviterName} (${item.inviterNumber})`)
                value: index
                groupValue: root.cubit.selectedInvitation
                action: value => root.cubit.selectMigrationInvitation(value)
                Component.onCompleted: {
                    if (index === 0 && !AppTheme.isMobilePlatform) // on phones the user reads the text above first
                        nextItemInFocusChain().forceActiveFocus(Qt.TabFocusReason);
                }

                TapHandler {
                    onTapped: root.cubit.selectMigrationInvitation(row.index)
                }
            }
        }
    }

    InlineFailure {
        withIcon: false
        Layout.fillWidth: true
        failure: root.cubit.state.error
    }
}
