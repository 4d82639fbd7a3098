pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// The header of a date picker: a row above the calendar, or a column beside it in a low window.
LazyView {
    id: root

    required property string title
    property string selectedDate
    property bool isLandscape: false
    property bool compact: false
    property Component trailing: null
    property var closeAction: () => AppNavigator.closeRequested(root)

    view: isLandscape ? column : row

    Component {
        id: row

        RowLayout {
            AppText {
                Layout.fillWidth: true
                style: AppTheme.datePicker.headerStyle
                text: root.title
                elide: Text.ElideRight
            }
            TapTargetIconButton {
                icon: IconAssets.close_medium
                text: qsTr("Close")
                action: root.closeAction
            }
        }
    }

    Component {
        id: column

        ColumnLayout {
            spacing: 0

            AppText {
                Layout.topMargin: 16
                Layout.bottomMargin: root.compact ? 16 : 56
                Layout.leftMargin: 16
                Layout.preferredWidth: 120
                style: AppTheme.datePicker.headerStyle
                text: root.title
                wrapMode: Text.Wrap
            }
            AppText {
                Layout.fillHeight: true
                Layout.leftMargin: 16
                Layout.rightMargin: 16
                Layout.preferredWidth: 120
                style: AppTheme.datePicker.monthStyle
                text: root.selectedDate
                wrapMode: Text.Wrap
                maximumLineCount: 4
                elide: Text.ElideRight
            }
            LazyView {
                Layout.topMargin: 16
                Layout.leftMargin: 4
                Layout.rightMargin: 4
                view: root.trailing
            }
        }
    }
}
