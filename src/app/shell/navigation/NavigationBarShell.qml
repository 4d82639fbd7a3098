import QtQuick
import QtQuick.Layouts

import Orvo.Calls
import Orvo.Router
import Orvo.Shell
import Orvo.Ui

// The main navigation above the pages. The left part of the navigation is as wide as the panel of
// conversations below it.
FocusScope {
    id: root

    readonly property real contentWidth: Math.min(width, 1600)
    readonly property real panelWidth: 344 + 53 * (Math.max(contentWidth, 1280) - 1280) / 320

    ColumnLayout {
        anchors.horizontalCenter: parent.horizontalCenter
        width: root.contentWidth - 24
        height: parent.height - 12
        spacing: 0

        MainNavigationBar {
            id: bar

            panelWidth: root.panelWidth
            Layout.fillWidth: true
            Layout.topMargin: 12
            Layout.bottomMargin: 12
        }

        FocusScope {
            focus: true
            Layout.fillWidth: true
            Layout.fillHeight: true

            PageTransition {
                anchors.fill: parent
                isShown: AppRouter.state.showsHome

                Loader {
                    anchors.fill: parent
                    focus: true
                    active: AppRouter.state.hasHome
                    sourceComponent: HomeShell {
                        panelWidth: root.panelWidth // qmllint disable unqualified
                    }
                }
            }

            ColumnLayout {
                anchors.fill: parent
                spacing: 0

                RoutedPages {
                    pages: AppRouter.navigationBarPages
                    Layout.fillWidth: true
                    Layout.fillHeight: true
                }

                // The home pages have their own call panel.
                Loader {
                    active: AppRouter.state.showsSignedInArea && !AppRouter.state.showsHome
                    visible: active
                    Layout.fillWidth: true
                    sourceComponent: EdgeShadow {
                        direction: EdgeShadow.Up
                        active: call.isOpen
                        backgroundColor: AppTheme.greyBackground

                        OngoingCallPanel {
                            id: call
                        }
                    }
                }
            }
        }
    }
}
