pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Ui

// Every form control in every state, for the catalogue of controls.
Flow {
    id: root

    component Example: Column {
        property alias name: caption.text

        width: 320
        spacing: 12

        AppText {
            id: caption

            style: AppTextStyles.semiBold13
            color: AppTheme.greyText
        }
    }

    property FormsCatalogueCubit cubit: FormsCatalogueCubit {
        Component.onCompleted: {
            setPassword("abc");
            submit();
        }
    }

    spacing: 32

    Example {
        name: "LabeledTextField"

        LabeledTextField {
            width: parent.width
            label: "First name"
        }
        LabeledTextField {
            width: parent.width
            label: "First name"
            text: "Anna"
        }
        LabeledTextField {
            width: parent.width
            label: "Phone"
            hint: "+48 123 456 789"
            optional: true
        }
        LabeledTextField {
            width: parent.width
            label: "Job title"
            text: "Engineer"
            optional: true
            readOnly: true
        }
        LabeledTextField {
            width: parent.width
            label: "Job title"
            text: "Engineer"
            optional: true
            enabled: false
            suffixIcon: IconAssets.calendar
            suffixName: "Choose a date"
        }
        FixedField {
            width: parent.width
            label: "QV number"
            text: "12345"
        }
    }

    Example {
        name: "LabeledTextArea"

        LabeledTextArea {
            width: parent.width
            label: "Your description"
            text: "Back at 3"
            lineCount: 3
            maxLength: 20
            onEdited: typed => text = typed
        }
    }

    Example {
        name: "PasswordField"

        PasswordField {
            width: parent.width
            label: "Password, checked with Enter"
            text: root.cubit.state.password.value
            errors: root.cubit.state.password.errors
            onEdited: text => root.cubit.setPassword(text)
            onSubmitted: root.cubit.submit()
        }
        PasswordField {
            width: parent.width
            label: "Password"
            text: "abc"
            isHidden: false
        }
    }

    Example {
        name: "AutocompleteField"

        AutocompleteField {
            readonly property var cities: ["Gdańsk", "Kraków", "Łódź", "Poznań", "Warszawa"]

            width: parent.width
            label: "City"
            options: cities.filter(city => city.toLowerCase().startsWith(editor.text.toLowerCase()))
            onEdited: typed => text = typed
            onOptionSelected: index => text = options[index]
        }
        AutocompleteField {
            width: parent.width
            label: "Language"
            optional: true
            isChoice: true
            options: ["Polski", "English"]
            onOptionSelected: index => text = options[index] ?? ""
        }
    }

    Example {
        name: "AutocompleteBox"

        SearchField {
            id: people

            width: parent.width
            hint: "Search for people"
            editor.onIsInUseChanged: found.isOpen = editor.isInUse
            onSubmitted: found.choose(Math.max(0, found.highlightedIndex))
            Keys.onDownPressed: found.highlight(1)
            Keys.onUpPressed: found.highlight(-1)

            AutocompleteBox {
                id: found

                options: ["Anna", "Ewa", "Jan", "Piotr", "Zofia"]
                maxVisibleRows: 3
                onChosen: index => people.text = options[index]

                picture: UserStatusIcon {
                    required property string modelData

                    interlocutorId: modelData
                }
            }
        }
    }

    Example {
        name: "StepperList"

        StepperList {
            width: parent.width
            labels: ["Fill in the form", "Confirm the phone number", "Confirm the e-mail address"]
            currentStep: 2
        }
    }

    Example {
        name: "ProcessStatusButton"

        Repeater {
            model: [DialogActionStatus.Successful, DialogActionStatus.Error]

            ProcessStatusButton {
                required property int modelData

                width: 320
                status: modelData
                successText: "Saved"
                errorText: "Not saved"
            }
        }
    }

    Example {
        name: "SearchField"

        SearchField {
            width: parent.width
            hint: "Search for people"
        }
        SearchField {
            width: parent.width
            hint: "Search for people"
            text: "Anna"
        }
    }

    Example {
        name: "CodeInput"

        CodeInput {
            width: parent.width
            label: "Code from the message"
            text: "123"
        }
        CodeInput {
            width: parent.width
            label: "Code from the message"
            text: "123456"
            errorText: "Invalid code"
        }
        CodeInput {
            width: parent.width
            label: "Code from the message"
            text: "123456"
            enabled: false
        }
    }

    Example {
        name: "SelectionCheckbox"

        Repeater {
            model: [{}, { isError: true }, { action: null }, { tristate: true }]

            Row {
                id: row

                required property var modelData

                spacing: 16

                Repeater {
                    model: [false, true, undefined]

                    SelectionCheckbox {
                        required property var modelData

                        value: modelData
                        isError: row.modelData.isError ?? false
                        tristate: row.modelData.tristate ?? false
                        action: row.modelData.action === null ? null : next => value = next
                        Accessible.name: "Example"
                    }
                }
            }
        }
    }

    Example {
        id: radios

        property string chosen: "b"

        name: "AppRadio"

        Repeater {
            model: ["a", "b"]

            Row {
                id: radioRow

                required property string modelData

                spacing: 16

                AppRadio {
                    value: radioRow.modelData
                    groupValue: radios.chosen
                    action: choice => radios.chosen = choice
                    Accessible.name: radioRow.modelData
                }
                AppRadio {
                    value: radioRow.modelData
                    groupValue: "b"
                    Accessible.name: radioRow.modelData
                }
            }
        }
    }

    Example {
        id: rows

        property string chosen: "Available"

        name: "RadioRow"

        Repeater {
            model: ["Available", "Do not disturb"]

            RadioRow {
                required property string modelData

                width: 320
                label: modelData
                value: modelData
                groupValue: rows.chosen
                action: choice => rows.chosen = choice
            }
        }
    }

    Example {
        name: "ToggleSwitch"

        Repeater {
            model: [false, true]

            Row {
                id: switchRow

                required property bool modelData

                spacing: 16

                ToggleSwitch {
                    on: switchRow.modelData
                    action: next => on = next
                    Accessible.name: "Example"
                }
                ToggleSwitch {
                    on: switchRow.modelData
                    Accessible.name: "Example"
                }
            }
        }
    }

    Example {
        name: "LiveDateLabel"

        LiveDateLabel {
            date: new Date()
        }
        LiveDateLabel {
            date: new Date(Date.now() - 24 * 3600 * 1000)
            muted: true
        }
        LiveDateLabel {
            date: new Date(2020, 0, 31, 14, 5)
        }
    }
}
