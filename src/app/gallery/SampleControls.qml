import QtQuick
import QtQuick.Layouts

import Orvo.Gallery
import Orvo.Ui

// The controls that most pages use.
ColumnLayout {
    id: root

    property int chosen: 1
    property bool checked: false
    property FormsCatalogueCubit cubit: FormsCatalogueCubit {
        Component.onCompleted: submit()
    }

    readonly property var noAction: () => {}

    component Sample: RowLayout {
        Layout.fillWidth: true
        spacing: 16
    }

    spacing: 24

    Sample {
        PrimaryButton {
            text: "Primary big"
            action: root.noAction
        }
        PrimaryButton {
            text: "Primary small"
            small: true
            action: root.noAction
        }
    }
    Sample {
        PrimaryButton {
            text: "Loader big"
            loading: true
            action: root.noAction
        }
        PrimaryButton {
            text: "Loader small"
            small: true
            loading: true
            action: root.noAction
        }
    }
    Sample {
        SecondaryButton {
            text: "Secondary big"
            action: root.noAction
        }
        SecondaryButton {
            text: "Secondary small"
            small: true
            action: root.noAction
        }
    }
    Sample {
        PrimaryButton {
            text: "Primary big disabled"
        }
        PrimaryButton {
            text: "Primary small disabled"
            small: true
        }
    }
    Sample {
        SecondaryButton {
            text: "Secondary big disabled"
        }
    }
    Sample {
        SecondaryButton {
            text: "Secondary small disabled"
            small: true
        }
    }
    Sample {
        PrimaryButton {
            text: "Alert button big"
            variant: AppTheme.dangerButton
            action: root.noAction
        }
        PrimaryButton {
            text: "Alert button small"
            variant: AppTheme.dangerButton
            small: true
            action: root.noAction
        }
    }
    Sample {
        SmallIconButton {
            text: "Small icon button"
            action: root.noAction
        }
        MicroButton {
            text: "Micro button"
            action: root.noAction
        }
    }

    LabeledTextField {
        Layout.fillWidth: true
        label: "E-mail"
    }
    PasswordField {
        Layout.fillWidth: true
        label: "Hasło"
    }
    LabeledTextField {
        Layout.fillWidth: true
        label: "Disabled"
        enabled: false
    }
    LabeledTextField {
        Layout.fillWidth: true
        label: "Error"
        errors: root.cubit.state.password.errors
    }
    HelpLabel {
        Layout.fillWidth: true
        text: "Wprowadź e-mail"

        LabeledTextField {
            label: "E-mail"
        }
    }

    CodeInput {
        Layout.fillWidth: true
        label: "Kod weryfikacyjny"
    }
    InlineErrorMessage {
        Layout.fillWidth: true
        text: "Podany adres e-mail jest już wykorzystany"
    }
    SearchField {
        Layout.fillWidth: true
        hint: "Wyszukaj kontakty"
    }
    TextChip {
        text: "Kierowniczka projektu"
    }

    Sample {
        AppRadio {
            text: "1"
            value: 1
            groupValue: root.chosen
            action: value => root.chosen = value
        }
        AppRadio {
            text: "2"
            value: 2
            groupValue: root.chosen
            action: value => root.chosen = value
        }
        SelectionCheckbox {
            text: "Sample"
            value: root.checked
            action: value => root.checked = value
        }
    }

    SelectionTree {
        Layout.fillWidth: true
        Layout.preferredHeight: 400
        tree: SampleGroups {}
    }
}
