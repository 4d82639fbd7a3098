pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Packages
import Orvo.Ui

// The form for the recipient of the invoice.
ColumnLayout {
    id: root

    required property PackagesCubit cubit

    component Field: LabeledTextField {
        required property int input // an InvoiceInput
        readonly property textInput value: root.cubit.state.input(input)

        text: value.value
        errors: value.errors
        readOnly: root.cubit.state.isBusy
        onEdited: text => root.cubit.changeInput(input, text)
    }

    spacing: 12

    Connections {
        target: root.cubit

        function onRefused() {
            WrongFields.focusFirst(root);
        }
    }

    TileGrid {
        columns: 2
        minTileWidth: 240
        spacing: 40
        runSpacing: 24
        Layout.fillWidth: true

        Field {
            input: InvoiceInput.CompanyName
            label: qsTr("Company Name / Full Name")
        }

        Field {
            input: InvoiceInput.Email
            label: qsTr("Email")
            inputMethodHints: Qt.ImhEmailCharactersOnly | Qt.ImhNoPredictiveText | Qt.ImhNoAutoUppercase
        }

        Field {
            input: InvoiceInput.Country
            label: qsTr("Country")
        }

        Field {
            input: InvoiceInput.PostalCode
            label: qsTr("ZIP Code")
        }

        Field {
            input: InvoiceInput.City
            label: qsTr("City")
        }

        Field {
            input: InvoiceInput.Street
            label: qsTr("Address (street, building number, unit)")
        }

        HelpLabel {
            direction: KitPopover.Left
            text: qsTr("Fill out if invoicing to a company")

            Field {
                input: InvoiceInput.TaxNumber
                label: qsTr("VAT/NIP")
                optional: true
            }
        }
    }

    RowLayout {
        spacing: 8

        SvgIcon {
            icon: IconAssets.error
            size: 18
            tint: AppTheme.red
            Layout.alignment: Qt.AlignTop
        }

        AppText {
            style: AppTextStyles.regular14.withColor(AppTheme.red)
            text: qsTr("For a company invoice, the VAT/NIP field must be completed")
            wrapMode: Text.Wrap
            maximumLineCount: 4
            elide: Text.ElideRight
            Layout.fillWidth: true
        }
    }
}
