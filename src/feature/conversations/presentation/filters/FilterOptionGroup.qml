pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// Two radio buttons of the filter: the first one shows everything, the second one sets a limit.
ColumnLayout {
    id: root

    required property string label
    required property string allText
    required property string selectedText
    required property bool value // whether the second option is chosen

    signal optionChosen(bool value)

    spacing: 16

    AppText {
        text: root.label
        style: AppTextStyles.semiBold14
        wrapMode: Text.Wrap
        maximumLineCount: 2
        elide: Text.ElideRight
        Layout.fillWidth: true
    }

    Repeater {
        model: 2

        // Not a layout, which would leave the button at its old position when the phone is rotated.
        Item {
            id: row

            required property int index
            readonly property string text: index === 0 ? root.allText : root.selectedText

            implicitWidth: radio.width + label.implicitWidth
            implicitHeight: Math.max(radio.height, label.height)
            Layout.fillWidth: true

            AppRadio {
                id: radio

                anchors.verticalCenter: parent.verticalCenter
                value: row.index === 1
                groupValue: root.value
                action: value => root.optionChosen(value)
                Accessible.name: row.text
                Accessible.description: root.label
            }

            AppText {
                id: label

                anchors.left: radio.right
                anchors.right: parent.right
                anchors.verticalCenter: parent.verticalCenter
                leftPadding: 16 // makes the gap before the text clickable
                text: row.text
                style: AppTextStyles.regular14
                wrapMode: Text.Wrap
                Accessible.ignored: true

                TapHandler {
                    margin: 8
                    onTapped: {
                        radio.forceActiveFocus(Qt.MouseFocusReason);
                        radio.click();
                    }
                }
                HoverHandler {
                    cursorShape: Qt.PointingHandCursor
                }
            }
        }
    }
}
