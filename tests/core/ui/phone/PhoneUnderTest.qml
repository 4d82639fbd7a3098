pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Templates as T

import Orvo.Ui

TapOutsideToUnfocus {
    id: root

    property string chosen
    property string value: "before"
    property string shown: "list"
    readonly property bool isKeyboardOpen: OnScreenKeyboard.isOpen

    width: 360
    height: 640

    AppPopupMenu {
        text: "Menu"
        entries: [
            MenuTextEntry {
                text: "Rename"
                action: () => root.chosen = text
            },
            MenuSeparatorEntry {},
            MenuTextEntry {
                text: "Remove"
            }
        ]

        AppText {
            text: "..."
        }
    }

    CopyOnTap {
        x: 200
        value: () => root.value

        AppText {
            text: "A number"
        }
    }

    ListView {
        id: list

        objectName: "list"
        y: 80
        width: parent.width
        height: 300
        clip: true
        visible: root.shown === "list"
        reuseItems: true
        model: 50

        delegate: SwipeToRemove {
            id: row

            required property int index

            width: list.width
            height: 60
            onRemovalRequested: {
                root.chosen = "remove " + index;
                question.open();
            }

            TappableSurface {
                text: "Row " + row.index
                action: () => root.chosen = text
                contentItem: AppText {
                    text: "Row"
                }
            }
        }
    }

    LabeledTextField {
        y: 400
        width: parent.width
        label: "Field"
    }

    ScrollArea {
        objectName: "texts"
        y: 470
        width: parent.width
        height: 110
        content: SelectableAppText {
            text: "A long text\n".repeat(20)
            style: AppTextStyles.regular14
        }
    }

    ScrollArea {
        objectName: "form"
        y: 80
        width: parent.width
        height: 100
        visible: root.shown === "form"
        content: Column {
            LabeledTextField {
                label: "First"
            }
            LabeledTextField {
                label: "Second"
            }
        }
    }

    ParagraphEditor {
        objectName: "lines"
        y: 80
        width: parent.width
        height: 100
        visible: root.shown === "lines"
    }

    ScrollArea {
        y: 80
        width: parent.width
        height: 300
        visible: root.shown === "crop"
        content: Column {
            ImageCropView {
                width: root.width
                text: "Photo"
                controller: ImageCropController {
                    objectName: "crop"
                }
            }
            Item {
                width: 1
                height: 600
            }
        }
    }

    DialogPopup {
        id: question

        parent: T.Overlay.overlay
        contentItem: AppDialog {
            title: "Really?"

            PrimaryButton {
                text: "No"
                action: () => question.close()
            }
        }
    }
}
