import QtQuick
import QtQuick.Layouts

import Orvo.Contacts
import Orvo.Ui

// The phone's page that searches the contacts while the user types.
PageScaffold {
    id: root

    property ContactsViewCubit cubit: ContactsViewCubit {
        onChatOpened: interlocutor => AppNavigator.chatRequested(interlocutor)
        onSearchCleared: field.clearSearch()
        onSearched: tree.positionViewAtBeginning()
    }
    property string title: qsTr("Search Contact")
    property bool isTreeShown: cubit.state.isSearching
    property alias isFieldFocused: field.focus
    property alias bar: barBox.content // shown below the search field

    flickable: tree

    header: ColumnLayout {
        spacing: 0

        PhonePageHeader {
            title: root.title
            Layout.fillWidth: true
        }

        ContactsSearchField {
            id: field

            focus: true
            cubit: root.cubit
            onTreeFocusRequested: tree.enter(Math.max(0, root.cubit.firstHit()))
            Layout.fillWidth: true
            Layout.margins: 24
            Layout.topMargin: 8
            Layout.bottomMargin: 12
        }

        ContentBox {
            id: barBox

            visible: content !== null
            horizontalPadding: 24
            bottomPadding: 12
            Layout.fillWidth: true
        }
    }

    Item {
        FadeSwitch {
            anchors.fill: parent
            anchors.leftMargin: 12
            isShown: root.isTreeShown

            ContactTreeList {
                id: tree

                anchors.fill: parent
                cubit: root.cubit
            }
        }
    }
}
