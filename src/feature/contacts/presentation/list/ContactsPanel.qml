import QtQuick

import Orvo.Contacts
import Orvo.Ui

// The contact tree with its search and the selection of people for a new group conversation.
FocusScope {
    id: root

    property ContactsViewCubit cubit: ContactsViewCubit {
        onChatOpened: interlocutor => AppNavigator.chatRequested(interlocutor)
        onSearchCleared: top.clearSearch()
        onSearched: tree.positionViewAtBeginning()
        onGroupCreationFailed: AppNavigator.pushRequested("showMeetingErrorDialog", {
            message: qsTr("Something went wrong, try again."),
            title: qsTr("New Group Chat")
        })
    }

    readonly property bool isChoosing: cubit.state.isChoosing

    signal focusReleased // the panel no longer needs the focus

    onIsChoosingChanged: {
        if (!isChoosing && activeFocus && !(Window.activeFocusItem instanceof TextInput))
            focusReleased();
    }
    Keys.onEscapePressed: event => {
        event.accepted = isChoosing && !cubit.state.isCreating;
        if (event.accepted)
            cubit.toggleGroupChatSelection();
    }

    AnimatedEdgeShadow {
        id: header

        width: parent.width
        z: 1
        active: tree.contentY - tree.originY > 8
        shadow: AppTheme.smallShadow
        padding: 16
        bottomPadding: 12

        content: InvitationsBanner {
            ContactsSearchPanel {
                id: top

                cubit: root.cubit
                onTreeFocusRequested: tree.enter(Math.max(0, root.cubit.firstHit()))
            }
        }
    }

    ContactTreeList {
        id: tree

        anchors.top: header.bottom
        anchors.bottom: parent.bottom
        anchors.left: parent.left
        anchors.right: parent.right
        anchors.leftMargin: 12
        cubit: root.cubit
    }
}
