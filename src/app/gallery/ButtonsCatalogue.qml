pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Gallery
import Orvo.Ui

// Buttons and links that SampleControls doesn't contain.
Flow {
    id: root

    readonly property var noAction: () => {}

    spacing: 32

    Example {
        name: "PrimaryButton: variants and icons"

        Repeater {
            model: [AppTheme.successButton, AppTheme.dangerButton, AppTheme.accentButton]

            Row {
                id: row

                required property var modelData

                spacing: 16

                PrimaryButton {
                    text: "Variant"
                    variant: row.modelData
                    action: root.noAction
                }
                PrimaryButton {
                    text: "Disabled"
                    variant: row.modelData
                }
            }
        }
        PrimaryButton {
            text: "With icons"
            leadingIcon: IconAssets.add_small
            trailingIcon: IconAssets.chevron_right
            action: root.noAction
        }
        SecondaryButton {
            text: "With an icon"
            leadingIcon: IconAssets.download
            action: root.noAction
        }
        SecondaryButton {
            text: "Loading"
            loading: true
            action: root.noAction
        }
        PrimaryButton {
            width: parent.width
            text: "A label that is much too long for two lines ends with an ellipsis, however long it may be"
            action: root.noAction
        }
    }

    Example {
        name: "MicroButton"

        Repeater {
            model: [AppTheme.microButtons.yellow, AppTheme.microButtons.green, AppTheme.microButtons.red, AppTheme.microButtons.violet]

            MicroButton {
                required property var modelData

                text: "Micro button"
                colors: modelData
                icon: IconAssets.add_small
                action: root.noAction
            }
        }
        MicroButton {
            text: "Loading"
            loading: true
            action: root.noAction
        }
        MicroButton {
            text: "Disabled"
        }
    }

    Example {
        name: "Icon buttons"

        RowLayout {
            spacing: 8

            PrimaryIconButton {
                action: root.noAction
            }
            PrimaryIconButton {}
            SmallIconButton {
                text: "Expand"
                action: root.noAction
            }
            SmallIconButton {
                text: "Disabled"
            }
            CircleIconButton {
                text: "Close"
                style: AppTheme.overlayIconButton.buttonStyle
                icon: IconAssets.close_big
                action: root.noAction
            }
            TapTargetIconButton {
                text: "Search"
                icon: IconAssets.search
                action: root.noAction
            }
            RoundAddButton {
                normalColor: AppTheme.blue
                hoverColor: AppTheme.green
                action: root.noAction
            }
            KitBackIconButton {}
        }
        TappableSurface {
            text: "TappableSurface"
            action: root.noAction
            padding: 12
            contentItem: AppText {
                style: AppTextStyles.regular14
                text: "TappableSurface"
            }
        }
        LongPressArea {
            action: () => SnackbarScope.controller.showInfo("LongPressArea")

            AppText {
                style: AppTextStyles.regular14
                text: "LongPressArea"
            }
        }
    }

    Example {
        name: "Links and loaders"

        AnimatedLinkText {
            text: "AnimatedLinkText"
            action: root.noAction
        }
        AnimatedLinkText {
            text: "AnimatedLinkText without an action"
        }
        KitBackButton {}
        RefreshLink {
            action: root.noAction
        }
        KitLoader {}
        PageLoader {}
    }
}
