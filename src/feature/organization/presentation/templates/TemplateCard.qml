import QtQuick
import QtQuick.Layouts

import Orvo.Organization
import Orvo.Ui

// A selectable template with a small preview.
ContentBox {
    id: root

    required property schemeTemplate item
    property int firstHue: 0
    property int hueCount: 1
    property alias selectedId: choice.groupValue
    property alias action: choice.action

    padding: 24

    background: Rectangle {
        radius: 24
        color: AppTheme.white
        border.color: choice.value === choice.groupValue ? AppTheme.brandYellow : AppTheme.greyBorder
    }

    ColumnLayout {
        spacing: 24

        RowLayout {
            spacing: 16

            AppRadio {
                id: choice

                value: root.item.id
                Accessible.name: root.item.name
            }

            AppText {
                style: AppTextStyles.semiBold16
                text: root.item.name
                maximumLineCount: 1
                elide: Text.ElideRight
                Accessible.ignored: true
                Layout.fillWidth: true
            }

            TapTargetIconButton {
                icon: IconAssets.zoom
                text: qsTr("Enlarge")
                action: () => AppNavigator.pushRequested("organizationSchemeTemplatePreviewDialog", {
                    item: root.item,
                    firstHue: root.firstHue,
                    hueCount: root.hueCount
                })
                Accessible.description: root.item.name
            }
        }

        SchemePreview {
            scheme: root.item.scheme
            firstHue: root.firstHue
            hueCount: root.hueCount
            Layout.fillWidth: true
        }
    }
}
