pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Packages
import Orvo.Ui

// The checkbox for a VAT invoice. While it is checked, the invoice form is shown below it.
FormCard {
    id: root

    required property PackagesCubit cubit

    radius: 12
    borderColor: AppTheme.borderGrey
    padding: 24

    AnimatedReveal {
        shown: root.cubit.state.wantInvoice

        ConsentCheckboxRow {
            text: caption.text
            value: root.cubit.state.wantInvoice
            action: root.cubit.state.isBusy ? null : () => root.cubit.toggleWantInvoice()

            AppText {
                id: caption

                style: AppTextStyles.regular16
                text: qsTr("I want a VAT invoice for a company/individual")
                wrapMode: Text.Wrap
                Accessible.ignored: true
            }
        }

        body: Item {
            implicitHeight: form.implicitHeight + form.y

            InvoiceDataForm {
                id: form

                y: 24
                width: parent.width
                cubit: root.cubit
            }
        }
    }
}
