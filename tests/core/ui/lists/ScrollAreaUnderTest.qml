import QtQuick

import Orvo.Ui

TapOutsideToUnfocus {
    id: root

    property alias contentY: area.contentY
    property alias textsY: texts.contentY
    property alias isAnswered: answer.visible
    property alias isBusy: form.isBusy
    property bool isAdded: false

    function add() {
        isAdded = true;
        added.forceActiveFocus(Qt.OtherFocusReason);
    }

    width: 400
    height: 400

    component Button: PrimaryButton {
        action: () => {}
    }

    Window.onActiveFocusItemChanged: {
        if (Window.activeFocusItem === Window.contentItem)
            root.forceActiveFocus(Qt.PopupFocusReason);
    }

    ScrollArea {
        id: area

        width: 400
        height: 200
        content: FocusScope {
            implicitHeight: form.implicitHeight

            Column {
                id: form

                property bool isBusy: false

                enabled: !isBusy

                Button {
                    text: "First"
                }
                AppPopupMenu {
                    text: "Menu"
                    entries: MenuTextEntry {
                        text: "Entry"
                        action: () => {}
                    }

                    AppText {
                        text: "Open"
                    }
                }
                Item {
                    width: 10
                    height: 600
                }
                Column {
                    visible: root.isAdded

                    Button {
                        id: added

                        text: "Added"
                    }
                }
                Button {
                    text: "Last"
                }
                AppText {
                    id: answer

                    visible: false
                    text: "Refused"

                    ScrollIntoView {
                        item: answer
                        isShown: answer.visible
                    }
                }
            }
        }
    }

    ScrollArea {
        id: texts

        y: 200
        width: 400
        height: 100
        content: AppText {
            text: "Only text.\n".repeat(50)
        }
    }

    Button {
        y: 300
        text: "Below"
        action: () => loading = true
    }
}
