pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T

import Orvo.Ui

// Asks for a day, in a dialog or in a phone's sheet. Days have the format "2024-05-31".
DialogPopup {
    id: root

    property string firstDay
    property string lastDay
    property string selectedDay
    property bool isKeyboardUsed: false

    readonly property real windowHeight: parent?.Window.height ?? 0
    // In a low window the dialog may take up more of the height, so that its buttons are visible.
    readonly property real maxHeight: Math.max(0.8 * windowHeight, Math.min(windowHeight - 24, 576))
    readonly property bool isLow: maxHeight < 680

    signal dateChosen(string day)

    function showDatePickerDialog(initial: string, first: string, last: string, byKeyboard: bool) {
        firstDay = first;
        lastDay = last;
        selectedDay = CalendarDays.within(initial, first, last);
        isKeyboardUsed = byKeyboard;
        open();
    }

    function confirm() {
        dateChosen(selectedDay);
        close();
    }

    parent: T.Overlay.overlay
    isSheet: AppTheme.isMobilePlatform
    implicitHeight: Math.min(implicitContentHeight, isSheet ? maxSize.height : maxHeight)

    background: Rectangle {
        visible: !root.isSheet
        radius: 24
        color: AppTheme.white
    }

    contentItem: LazyView {
        active: root.visible
        view: root.isSheet ? root.sheet : root.dialog
    }

    readonly property Component sheet: Component {
        Loader {
            focus: true
            Component.onCompleted: setSource("DatePickerSheet.qml", { picker: root })
        }
    }

    readonly property Component dialog: Component {
        PageHeader {
            implicitWidth: 450
            flickable: scrolled
            headerColor: "transparent"
            Accessible.role: Accessible.Dialog
            Accessible.name: title.text

            header: Item {
                implicitHeight: title.height + (root.isLow ? 48 : 80)

                AppText {
                    id: title

                    x: 48
                    y: root.isLow ? 32 : 48
                    width: parent.width - 96
                    text: qsTr("Choose Date")
                    style: AppTheme.datePicker.headerStyle
                    elide: Text.ElideRight
                    Accessible.role: Accessible.Heading
                }
            }

            ScrollArea {
                id: scrolled

                content: ColumnLayout {
                    spacing: 0

                    CalendarPicker {
                        focus: true
                        firstDay: root.firstDay
                        lastDay: root.lastDay
                        selectedDay: root.selectedDay
                        focusShown: root.isKeyboardUsed
                        onDateChosen: day => root.selectedDay = day
                        Layout.fillWidth: true
                        Layout.leftMargin: 48
                        Layout.rightMargin: 48
                        Layout.preferredHeight: root.isLow ? 360 : implicitHeight
                    }

                    RowLayout {
                        spacing: 32
                        Layout.margins: root.isLow ? 32 : 48
                        Layout.leftMargin: 48
                        Layout.rightMargin: 48
                        Layout.topMargin: 32

                        SecondaryButton {
                            text: qsTr("Cancel")
                            action: () => root.close()
                            Layout.fillWidth: true
                            Layout.preferredWidth: 1
                        }
                        PrimaryButton {
                            text: qsTr("Confirm")
                            action: () => root.confirm()
                            Layout.fillWidth: true
                            Layout.preferredWidth: 1
                        }
                    }
                }
            }
        }
    }
}
