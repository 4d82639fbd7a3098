import QtQuick
import QtQuick.Layouts

import Orvo.Registration
import Orvo.Ui

// The fields for the company and its address.
FormCard {
    id: root

    required property CompanySignUpCubit cubit
    readonly property registrationFormState state: cubit.state

    ColumnLayout {
        spacing: 16

        AppText {
            Layout.fillWidth: true
            style: AppTextStyles.bold26
            text: qsTr("Provide your organization's data")
            wrapMode: Text.Wrap
            Accessible.role: Accessible.Heading
        }

        AppText {
            Layout.fillWidth: true
            style: AppTextStyles.regular14
            text: qsTr("As an administrator, you will have the ability to manage your organization's users.")
            wrapMode: Text.Wrap
        }

        TileGrid {
            Layout.fillWidth: true
            Layout.topMargin: 16
            columns: 2
            minTileWidth: 220
            spacing: 32
            runSpacing: 40

            SignUpField {
                cubit: root.cubit
                input: SignUpInput.CompanyName
                label: qsTr("Organization name")
            }

            SignUpField {
                cubit: root.cubit
                input: SignUpInput.Website
                label: qsTr("Website")
                optional: true
                maxLength: 100
                inputMethodHints: Qt.ImhUrlCharactersOnly | Qt.ImhNoAutoUppercase
            }

            AutocompleteField {
                label: qsTr("Industry")
                optional: true
                isChoice: true
                text: root.state.industryName
                errors: root.state.input(SignUpInput.Industry).errors
                options: root.state.industryNames
                onIsOpenChanged: {
                    if (isOpen)
                        root.cubit.loadMissingIndustries();
                }
                onOptionSelected: index => root.cubit.chooseIndustry(index)
            }

            AutocompleteField {
                label: qsTr("Sub-industry")
                optional: true
                isChoice: true
                enabled: root.state.industryName !== ""
                text: root.state.subIndustryName
                errors: root.state.input(SignUpInput.SubIndustry).errors
                options: root.state.subIndustryNames
                onOptionSelected: index => root.cubit.chooseSubIndustry(index)
            }

            FieldHintTooltip {
                text: qsTr("Email will allow us to stay in touch with you for administrative matters.")

                SignUpField {
                    cubit: root.cubit
                    input: SignUpInput.CompanyEmail
                    label: qsTr("Organization email")
                    inputMethodHints: Qt.ImhEmailCharactersOnly | Qt.ImhNoPredictiveText | Qt.ImhNoAutoUppercase
                }
            }

            FieldHintTooltip {
                text: qsTr("The NIP number will facilitate settlements and company identification.")

                SignUpField {
                    cubit: root.cubit
                    input: SignUpInput.TaxNumber
                    label: qsTr("NIP")
                    optional: true
                }
            }
        }

        TaggedText {
            Layout.fillWidth: true
            Layout.topMargin: 64
            style: AppTextStyles.bold26
            text: qsTr("Provide the organization's address <optional>(optional)</optional>")
            Accessible.role: Accessible.Heading
        }

        TileGrid {
            Layout.fillWidth: true
            Layout.topMargin: 16
            columns: 2
            minTileWidth: 220
            spacing: 32
            runSpacing: 40

            CityField {
                minLength: 2
                pause: 500
                text: root.state.input(SignUpInput.City).value
                errors: root.state.input(SignUpInput.City).errors
                onEdited: text => root.cubit.changeInput(SignUpInput.City, text)
                onCityChosen: city => root.cubit.chooseCity(city.text)
            }

            SignUpField {
                cubit: root.cubit
                input: SignUpInput.PostalCode
                label: qsTr("Postal code")
            }

            SignUpField {
                cubit: root.cubit
                input: SignUpInput.Street
                label: qsTr("Street")
            }

            SignUpField {
                cubit: root.cubit
                input: SignUpInput.House
                label: qsTr("Building and apartment number")
            }
        }
    }
}
