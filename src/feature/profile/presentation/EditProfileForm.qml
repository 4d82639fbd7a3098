pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Profile
import Orvo.Ui

// The fields of the user's own profile. They are read-only while the profile is being saved.
ColumnLayout {
    id: root

    required property EditProfileCubit cubit
    readonly property editProfileState form: cubit.state
    readonly property bool isBusy: form.status === DialogActionStatus.Processing

    // Converts "31/12/1999" to "1999-12-31", the format of CalendarDays.
    function dayOf(text: string): string {
        return text.split("/").reverse().join("-");
    }

    component Title: GridLayout {
        columns: AppTheme.isMobilePlatform ? 1 : 2
        columnSpacing: 16
        rowSpacing: 8
    }

    component Fields: TileGrid {
        columns: 2
        minTileWidth: 260
        spacing: 16
        runSpacing: 24
        Layout.fillWidth: true
    }

    // A field whose value is chosen in a dialog or on another page, not typed.
    component ChosenField: LabeledTextField {
        id: chosen

        signal choiceRequested(bool byKeyboard)

        readOnly: true
        suffixAction: () => choiceRequested(false)
        onSubmitted: choiceRequested(true)
        Keys.onSpacePressed: choiceRequested(true)

        MouseArea {
            width: parent.width
            height: chosen.box.height
            cursorShape: Qt.PointingHandCursor
            onClicked: {
                chosen.editor.forceActiveFocus(Qt.MouseFocusReason);
                chosen.choiceRequested(false);
            }
        }
    }

    spacing: 24

    Connections {
        target: root.cubit

        function onRefused() {
            WrongFields.focusFirst(root);
        }
    }

    Fields {
        LabeledTextField {
            focus: true
            label: qsTr("Name")
            text: root.form.name.value
            errors: root.form.name.errors
            readOnly: root.isBusy
            onEdited: text => root.cubit.nameChanged(text)
            onSubmitted: root.cubit.save()
        }

        LabeledTextField {
            label: qsTr("Surname")
            text: root.form.surname.value
            errors: root.form.surname.errors
            readOnly: root.isBusy
            onEdited: text => root.cubit.surnameChanged(text)
            onSubmitted: root.cubit.save()
        }

        ChosenField {
            enabled: !root.isBusy
            label: qsTr("Date of birth")
            text: root.form.birth.value
            errors: root.form.birth.errors
            suffixIcon: IconAssets.calendar
            suffixName: qsTr("Choose date")
            onChoiceRequested: byKeyboard => {
                const today = DateLabels.calendarDay;
                calendar.showDatePickerDialog(root.dayOf(text) || today, "1920-01-01", today, byKeyboard);
            }
        }

        ChosenField {
            visible: AppTheme.isMobilePlatform
            enabled: !root.isBusy
            label: qsTr("City", "on a phone")
            text: root.form.city.value
            errors: root.form.city.errors
            suffixIcon: IconAssets.chevron_right
            suffixName: qsTr("Choose city")
            onChoiceRequested: AppNavigator.pushRequested("editProfileCitySelection", {
                city: text,
                choose: city => root.cubit.cityChanged(city)
            })
        }

        CityField {
            visible: !AppTheme.isMobilePlatform
            label: qsTr("City")
            enabled: !root.isBusy
            text: root.form.city.value
            errors: root.form.city.errors
            onEdited: text => root.cubit.cityChanged(text)
            onCityChosen: city => root.cubit.cityChanged(city.label)
        }
    }

    GenderField {
        gender: root.form.gender
        action: gender => root.cubit.genderChanged(gender)
        Layout.fillWidth: true
    }

    FadingDivider {
        Layout.fillWidth: true
    }

    Title {
        AppText {
            style: AppTextStyles.bold18
            text: qsTr("Company data")
            Layout.fillWidth: true
        }

        RowLayout {
            spacing: 8
            Layout.fillWidth: false

            SvgIcon {
                icon: IconAssets.error
                tint: AppTheme.red
            }

            AppText {
                style: AppTextStyles.regular14.withColor(AppTheme.red)
                text: qsTr("You can't edit company data")
            }
        }
    }

    FixedField {
        label: qsTr("Email")
        text: root.form.email
        Layout.fillWidth: true
    }

    Fields {
        FixedField {
            label: qsTr("QV number")
            text: root.form.qvNumber
        }

        FixedField {
            label: qsTr("Phone number")
            text: root.form.phone
        }
    }

    FadingDivider {
        Layout.fillWidth: true
    }

    Title {
        TaggedText {
            style: AppTextStyles.bold18
            text: qsTr("Public contact data <optional>(Optional)</optional>")
            Layout.fillWidth: true
        }

        MicroButton {
            visible: !root.form.publicContactShown
            text: qsTr("Add information")
            icon: IconAssets.add_small
            action: () => {
                root.cubit.showPublicContact();
                publicPhone.forceActiveFocus(Qt.OtherFocusReason);
            }
        }
    }

    Fields {
        visible: root.form.publicContactShown

        LabeledTextField {
            id: publicPhone

            label: qsTr("Phone number")
            text: root.form.publicPhone.value
            errors: root.form.publicPhone.errors
            readOnly: root.isBusy
            inputFormatter: text => text ? "+" + text.replace(/[^0-9]/g, "").replace(/^00/, "").slice(0, 17) : ""
            inputMethodHints: Qt.ImhDialableCharactersOnly
            onEdited: text => root.cubit.publicPhoneChanged(text)
            onSubmitted: root.cubit.save()
        }

        LabeledTextField {
            label: qsTr("Email")
            text: root.form.publicEmail.value
            errors: root.form.publicEmail.errors
            readOnly: root.isBusy
            inputMethodHints: Qt.ImhEmailCharactersOnly | Qt.ImhNoPredictiveText | Qt.ImhNoAutoUppercase
            onEdited: text => root.cubit.publicEmailChanged(text)
            onSubmitted: root.cubit.save()
        }
    }

    ProcessStatusButton {
        status: root.form.status
        successText: qsTr("Data has been changed")
        errorText: qsTr("Something went wrong, please try again.")
        Layout.fillWidth: true
    }

    AppDatePickerDialog {
        id: calendar

        onDateChosen: day => root.cubit.birthChanged(CalendarDays.shortDate(day))
    }
}
