import QtQuick
import QtQuick.Layouts

import Orvo.Router
import Orvo.Shell
import Orvo.Ui

// The list of conversations and contacts beside the page that it leads to.
FocusScope {
    id: root

    required property real panelWidth

    RowLayout {
        anchors.fill: parent
        spacing: 12

        Rectangle {
            radius: 24
            color: AppTheme.white
            Layout.preferredWidth: root.panelWidth
            Layout.fillHeight: true
        }

        Rectangle {
            radius: 24
            color: AppTheme.white
            Layout.fillWidth: true
            Layout.fillHeight: true

            RoutedPages {
                anchors.fill: parent
                focus: true
                pages: AppRouter.homePages
            }
        }
    }
}
