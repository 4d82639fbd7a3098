import QtQuick
import QtQuick.Layouts

import Orvo.Calls
import Orvo.Conversations
import Orvo.Profile
import Orvo.Router
import Orvo.Shell
import Orvo.Ui

// The views of the signed-in user on a phone: conversations or contacts below a bar with the menu,
// and the pages that cover them.
FocusScope {
    id: root

    property UserMenuCubit user: UserMenuCubit {}
    property ConversationSearchCubit search: ConversationSearchCubit {
        Component.onCompleted: initConversationSearch()
    }

    ActiveMeetingNavigator {}

    Connections {
        target: AppRouter

        function onPageClosed(name) {
            if (name === "conversationsSearch")
                root.search.endConversationSearch();
        }
    }

    Rectangle {
        anchors.fill: parent
        color: AppTheme.white
    }

    ColumnLayout {
        anchors.fill: parent
        spacing: 0

        TroubleNotice {
            Layout.fillWidth: true
            Layout.preferredHeight: isShown ? implicitHeight : 0
        }

        FocusScope {
            focus: true
            Layout.fillWidth: true
            Layout.fillHeight: true

            PageTransition {
                id: home

                anchors.fill: parent
                isShown: AppRouter.state.showsHome
                isFading: false // the pages inside fade by themselves

                PageHeader {
                    anchors.fill: parent
                    headerColor: AppTheme.greyBackground
                    header: PhoneWelcomeHeader {
                        user: root.user

                        TapTargetIconButton {
                            icon: IconAssets.hamburger
                            text: qsTr("Menu")
                            action: () => menu.open()
                        }
                    }

                    RoutedPages {
                        focus: true
                        pages: AppRouter.homePages
                    }
                }
            }

            RoutedPages {
                anchors.fill: parent
                pages: AppRouter.signedInPages
            }
        }
    }

    SideMenu {
        id: menu

        user: root.user
        interactive: home.isShown
    }

    SessionDialogs {
        anchors.fill: parent
    }
}
