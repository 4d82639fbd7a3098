import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// One detail of a person, such as an e-mail address, which can be copied. The row is shown even if
// the detail is empty.
CopiedFeedback {
    id: root

    required property string label
    required property string shown
    property bool isUnderlined: false
    property var action: null
    property string actionName // the label of `action` in a phone's sheet

    readonly property MenuTextEntry actionEntry: MenuTextEntry {
        text: root.actionName
        action: root.action
    }

    value: () => shown
    what: label + " " + shown
    canCopy: shown !== ""
    isRow: true
    extraEntries: action ? [actionEntry] : []
    Layout.fillWidth: true

    ColumnLayout {
        spacing: 16

        RowLayout {
            spacing: 4

            AppText {
                style: AppTextStyles.regular14
                color: AppTheme.darkGrey
                text: root.label
                Layout.alignment: Qt.AlignTop
            }

            AppText {
                visible: !root.isUnderlined
                style: AppTextStyles.regular14
                text: root.shown
                wrapMode: Text.Wrap
                Layout.fillWidth: true
                Layout.alignment: Qt.AlignTop
            }

            AnimatedLinkText {
                visible: root.isUnderlined
                text: root.shown
                action: AppTheme.isMobilePlatform ? null : root.action
                Layout.fillWidth: true
                Layout.alignment: Qt.AlignTop
            }
        }

        FadingDivider {
            visible: AppTheme.isMobilePlatform
            Layout.fillWidth: true
        }
    }
}
