pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Gallery
import Orvo.Ui

// Text styles, texts with tags, and every icon.
Flow {
    id: root

    readonly property var textStyles: ["bold26", "regular26", "bold20", "bold18", "regular18", "bold16", "semiBold16", "regular16", "bold14", "semiBold14", "regular14", "bold13", "semiBold13", "regular13", "bold12", "semiBold12", "regular12"]

    readonly property QtObject assets: IconAssets
    readonly property var icons: Object.keys(assets).filter(name => String(assets[name]).endsWith(".svg"))

    spacing: 32

    Example {
        name: "AppTextStyles"

        Repeater {
            model: root.textStyles

            AppText {
                required property string modelData

                style: AppTextStyles[modelData]
                text: modelData + " Zażółć gęślą jaźń"
                width: parent.width
                elide: Text.ElideRight
            }
        }
    }

    Example {
        name: "TaggedText"

        TaggedText {
            width: parent.width
            style: AppTextStyles.regular14
            text: "Remove <bold>%1</bold> from <bold-underline>%2</bold-underline>?"
            values: ["Anna <bold>Nowak", "Orvo & Co"]
        }
        TaggedText {
            width: parent.width
            style: AppTextStyles.regular14
            text: "I accept the <bold-link>terms</bold-link>."
            boldLinkAction: () => SnackbarScope.controller.showInfo("terms")
        }
        TaggedText {
            width: parent.width
            style: AppTextStyles.regular14
            text: "Did nothing come? <underline>Send again</underline>"
            underlineAction: null
        }
        TaggedText {
            width: parent.width
            style: AppTextStyles.regular14
            text: "Gender <optional>(Optional)</optional>"
        }
    }

    Example {
        name: "SelectableAppText"

        SelectableAppText {
            width: parent.width
            style: AppTextStyles.regular14
            text: "This text can be selected and copied."
            wrapMode: TextEdit.Wrap
        }
    }

    Example {
        name: "MessageText, MessagePreviewText"

        MessageText {
            width: parent.width
            style: AppTextStyles.regular14
            message: "See you at ten :) www.example.com/rooms <hejka>"
        }
        MessagePreviewText {
            width: parent.width
            style: AppTheme.listItems.detailStyle
            message: "See you at ten :) www.example.com/rooms <hejka> Bring the plans, please"
        }
    }

    Example {
        name: "SvgIcon"
        width: root.width

        Flow {
            width: parent.width
            spacing: 16

            Repeater {
                model: root.icons

                SvgIcon {
                    required property string modelData

                    icon: root.assets[modelData]
                    Accessible.role: Accessible.Graphic
                    Accessible.name: modelData
                }
            }
        }
    }
}
