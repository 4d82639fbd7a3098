import QtQuick
import QtQuick.Layouts

import Orvo.Calls
import Orvo.Contacts
import Orvo.Router
import Orvo.Shell
import Orvo.Ui

// The list of conversations and contacts, next to the current page.
FocusScope {
    id: root

    required property real panelWidth

    objectName: "homeShell"
    focus: true

    RowLayout {
        anchors.fill: parent
        spacing: 12

        RoundedPanel {
            surroundings: AppTheme.greyBackground
            Layout.preferredWidth: root.panelWidth
            Layout.fillHeight: true

            ColumnLayout {
                spacing: 0

                ContactsPanel {
                    onFocusReleased: pages.forceActiveFocus(Qt.OtherFocusReason)
                    Layout.fillWidth: true
                    Layout.fillHeight: true
                }

                EdgeShadow {
                    direction: EdgeShadow.Up
                    active: call.isOpen
                    Layout.fillWidth: true

                    OngoingCallPanel {
                        id: call
                    }
                }
            }
        }

        RoundedPanel {
            surroundings: AppTheme.greyBackground
            Layout.fillWidth: true
            Layout.fillHeight: true

            RoutedPages {
                id: pages

                focus: true
                pages: AppRouter.homePages
            }
        }
    }
}
