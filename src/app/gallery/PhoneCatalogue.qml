pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T

import Orvo.Gallery
import Orvo.Ui

// Controls that only phones use.
Flow {
    id: root

    readonly property var nothing: () => {}

    component Label: AppText {
        style: AppTextStyles.regular14
    }

    spacing: 32

    Example {
        name: "OptionsSheet, CopyOnTap"

        SecondaryButton {
            text: "Open the sheet"
            action: () => sheet.open()
        }
        OptionsSheet {
            id: sheet

            title: "Opcje kontaktu"
            entries: [
                MenuTextEntry {
                    text: "Dodaj do kontaktów"
                    icon: IconAssets.add_small
                    iconFill: AppTheme.green
                    action: root.nothing
                },
                MenuTextEntry {
                    text: "Disabled"
                    icon: IconAssets.edit
                }
            ]
        }
        CopyOnTap {
            value: () => "1234567"

            Label {
                text: "1234567"
            }
        }
    }

    Example {
        name: "SwipeToRemove"

        SwipeToRemove {
            width: parent.width
            onRemovalRequested: question.open()

            TappableSurface {
                text: "Pull this row to the left"
                padding: 24
                action: root.nothing
                contentItem: Label {
                    text: "Pull this row to the left"
                }
            }
        }
        DialogPopup {
            id: question

            parent: T.Overlay.overlay
            contentItem: InfoDialog {
                title: "SwipeToRemove"
                message: "The row slides back."
                closeAction: () => question.close()
            }
        }
    }

    Example {
        name: "ScrolledPage with its PhonePageHeader, ProfileHead"

        ScrolledPage {
            width: parent.width
            height: 480
            title: "Wyrażone zgody na przetwarzanie"

            actions: TapTargetIconButton {
                icon: IconAssets.edit
                text: "Edit"
                action: root.nothing
            }

            ProfileHead {
                name: "Zofia Mazur"
                description: "Na urlopie do piątku"

                AvatarWithStatus {
                    interlocutorId: "5"
                    status: 2
                }
            }

            Label {
                text: "Scroll to see the header's shadow.\n".repeat(20)
            }

            ending: PrimaryButton {
                text: "Always in sight"
                action: root.nothing
            }
        }
    }

    Example {
        name: "PermissionDeniedDialog, SheetBox"
        width: root.width

        ContentBox {
            padding: 24
            background: Rectangle {
                color: AppTheme.scrim
            }

            ColumnLayout {
                spacing: 24

                PermissionDeniedDialog {
                    Layout.preferredWidth: Math.min(implicitWidth, root.width - 48)
                }
                SheetBox {
                    closeAction: root.nothing
                    Accessible.name: "SheetBox"

                    Label {
                        text: "SheetBox"
                    }
                }
            }
        }
    }
}
