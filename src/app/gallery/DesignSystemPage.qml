import QtQuick
import QtQuick.Layouts

import Orvo.Gallery
import Orvo.Ui

// Shows all shared controls in all their states, for developers of views.
PageScaffold {
    id: root

    component Section: MaxWidthCenter {
        Layout.fillWidth: true
        Layout.topMargin: 32
        Layout.leftMargin: 24
        Layout.rightMargin: 24
        maxWidth: 1024
    }

    backgroundColor: AppTheme.white
    flickable: scrolled

    InlineSnackbarArea {
        controller: SnackbarController {}

        ScrollArea {
            id: scrolled

            focus: true

            content: ColumnLayout {
                spacing: 24

                Section {
                    maxWidth: 450

                    SampleControls {}
                }
                Section {
                    TextsCatalogue {}
                }
                Section {
                    ButtonsCatalogue {}
                }
                Section {
                    ControlsCatalogue {}
                }
                Section {
                    FormsCatalogue {}
                }
                Section {
                    PhoneCatalogue {}
                }
                Section {
                    Layout.bottomMargin: 32

                    AvatarsCatalogue {}
                }
            }
        }
    }
}
