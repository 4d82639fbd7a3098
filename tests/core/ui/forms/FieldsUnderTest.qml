import QtQuick

import Orvo.Ui

TapOutsideToUnfocus {
    id: root

    property FormsCatalogueCubit cubit: FormsCatalogueCubit {}
    property var log: []

    function note(entry: var) {
        log = log.concat([entry]);
    }

    // Returns the focus to the fields after a menu has closed.
    Window.onActiveFocusItemChanged: {
        if (Window.activeFocusItem === Window.contentItem)
            root.forceActiveFocus(Qt.PopupFocusReason);
    }

    width: 400
    height: 800

    Announcement {
        id: announcement

        DescriptionChanges {
            onChanged: description => announcement.say(description)
        }
    }

    Column {
        width: parent.width
        spacing: 8

        PasswordField {
            objectName: "password"
            label: "Password"
            text: root.cubit.state.password.value
            errors: root.cubit.state.password.errors
            onEdited: text => root.cubit.setPassword(text)
            onSubmitted: root.cubit.submit()
        }

        AutocompleteField {
            objectName: "city"
            label: "City"
            options: ["Gdańsk", "Kraków", "Łódź"]
            onOptionSelected: index => {
                text = options[index];
                root.note(text);
            }
        }

        SearchField {
            objectName: "search"
            hint: "Search"
            onCleared: root.note("cleared")
        }

        TextEdit {
            id: message

            objectName: "message"
            text: "Good morning"
        }

        EmojiPickerButton {
            objectName: "emojis"
            editor: message
            onInserted: root.note(message.cursorPosition)
        }

        EmojiGrid {
            objectName: "grid"
            width: 150
            height: 50
            emojis: ["a", "b", "c", "d", "e"].map(name => ({ name: name, picture: "" }))
            onChosen: emoji => root.note(emoji.name)
        }

        CodeInput {
            objectName: "code"
            label: "Code"
            inputFormatter: text => text.replace(/[^0-9]/g, "")
            onCompleted: code => root.note(code)
        }

        Repeater {
            model: [{ value: false }, { value: true }, { value: true, tristate: true }, {}]

            SelectionCheckbox {
                required property var modelData

                value: modelData.value
                tristate: modelData.tristate ?? false
                action: value => root.note(value === undefined ? "mixed" : value)
            }
        }

        Repeater {
            model: ["a", "b"]

            AppRadio {
                required property string modelData

                value: modelData
                groupValue: "a"
                action: value => root.note(value)
            }
        }

        Row {
            id: radios

            property string chosen: "a"

            objectName: "radios"

            Repeater {
                model: ["a", "b", "c"]

                AppRadio {
                    required property string modelData

                    value: modelData
                    groupValue: radios.chosen
                    action: value => {
                        radios.chosen = value;
                        root.note(value);
                    }
                }
            }
        }

        LabeledTextField {
            objectName: "date"
            label: "Day and month"
            // Two digits, a slash and two digits.
            inputFormatter: text => text.replace(/[^0-9]/g, "").slice(0, 4).replace(/^(..)(?=.)/, "$1/")
        }

        AutocompleteField {
            objectName: "language"
            label: "Language"
            isChoice: true
            options: ["English", "Polski", "Português"]
            onOptionSelected: index => text = options[index] ?? ""
        }
    }
}
