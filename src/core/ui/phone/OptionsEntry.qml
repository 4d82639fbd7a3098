import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// A row of a sheet or of the side menu: an icon, and a text or another view.
TappableSurface {
    id: root

    property alias icon: symbol.icon
    property alias isIconColored: symbol.isColored
    property alias iconFill: symbol.color
    property Component view: null

    horizontalPadding: 12
    verticalPadding: 24

    Accessible.role: Accessible.MenuItem

    contentItem: RowLayout {
        spacing: 16

        AppText {
            visible: !root.view
            style: AppTextStyles.regular16
            color: root.enabled ? AppTheme.textDark : AppTheme.greyText
            text: root.text
            wrapMode: Text.Wrap
            maximumLineCount: 2
            elide: Text.ElideRight
            Layout.fillWidth: true
            Accessible.ignored: true
        }

        LazyView {
            visible: root.view !== null
            view: root.view
            Layout.fillWidth: true
        }

        MenuEntryIcon {
            id: symbol

            tint: root.enabled ? AppTheme.textDark : AppTheme.greyText
        }
    }
}
