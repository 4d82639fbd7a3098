import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// An error message inside a form or card.
ContentBox {
    id: root

    property string text // may contain the tags of TaggedText
    property bool withIcon: true
    readonly property snackbarKindColors colors: AppTheme.snackbar.error

    horizontalPadding: withIcon ? 12 : 8
    verticalPadding: 8

    data: Announcement {
        text: message.plainText
    }

    background: Rectangle {
        radius: 8
        color: root.colors.background
    }

    RowLayout {
        spacing: 12

        SvgIcon {
            Layout.alignment: Qt.AlignTop
            size: 18
            visible: root.withIcon
            icon: IconAssets.error
            tint: root.colors.textStyle.color
        }

        TaggedText {
            id: message

            Layout.fillWidth: true
            style: root.withIcon ? root.colors.textStyle : root.colors.detailStyle
            text: root.text
            horizontalAlignment: root.withIcon ? Text.AlignLeft : Text.AlignHCenter
        }
    }
}
