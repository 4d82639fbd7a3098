import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// A dialog for long forms. Its title stays visible while the rest scrolls.
ContentBox {
    id: root

    required property string title
    property string titleDetail // after the title, in grey
    property string subject // the person or group that the dialog is about, for screen readers
    property real maxWidth: 906
    property real maxHeight: Math.round(Window.height * 0.8)
    default property alias body: column.data

    implicitWidth: Math.min(maxWidth, Window.width - 64)
    implicitHeight: Math.min(topPadding + header.implicitHeight + area.contentHeight + bottomPadding, maxHeight)
    topPadding: 24 // keeps the title's shadow out of the rounded corners
    bottomPadding: 8

    Accessible.role: Accessible.Dialog
    Accessible.name: title + (subject && ", " + subject)

    background: Rectangle {
        radius: 24
        color: AppTheme.white
    }

    FocusScope {
        focus: true
        clip: true // cuts off the shadow at the edges of the dialog

        EdgeShadow {
            id: header

            width: parent.width
            z: 1
            active: area.contentY > 0
            horizontalPadding: 32
            verticalPadding: 8

            RowLayout {
                spacing: 8

                AppText {
                    style: AppTextStyles.bold26
                    text: root.title
                    wrapMode: Text.Wrap
                    Layout.fillWidth: true
                    Layout.maximumWidth: root.titleDetail === "" ? Number.POSITIVE_INFINITY : Math.ceil(implicitWidth)
                }

                AppText {
                    visible: text !== ""
                    style: AppTextStyles.regular16.withColor(AppTheme.greyText)
                    text: root.titleDetail
                    maximumLineCount: 1
                    elide: Text.ElideRight
                    Layout.fillWidth: true
                }

                TapTargetIconButton {
                    icon: IconAssets.close_big
                    text: qsTr("Close")
                    action: () => AppNavigator.leaveRequested(root)
                }
            }
        }

        ScrollArea {
            id: area

            anchors.top: header.bottom
            anchors.bottom: parent.bottom
            width: parent.width
            padding: 32
            focus: true
            AppScrollBar.vertical.bottomPadding: 16 // keeps clear of the dialog's rounded corner

            content: ColumnLayout {
                id: column

                spacing: 24
            }
        }
    }
}
