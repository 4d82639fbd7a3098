import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// Checkboxes for the terms, the privacy policy and, optionally, marketing e-mails. The actions get
// the new values.
ColumnLayout {
    id: root

    property boolInput terms
    property boolInput privacy
    property boolInput marketing
    property var termsAction: null
    property var privacyAction: null
    property var marketingAction: null
    property string refusal // error text

    spacing: 24

    ScrollIntoView {
        item: root
        isShown: root.refusal !== "" && (termsRow.editor.activeFocus || privacyRow.editor.activeFocus)
    }

    ConsentCheckboxRow {
        id: termsRow

        Layout.fillWidth: true
        text: terms.plainText
        value: root.terms.value
        isError: root.terms.errors.length > 0
        action: root.termsAction

        TaggedText {
            id: terms

            style: AppTextStyles.regular14
            text: qsTr("I declare that I have read the <bold-link>Terms and Conditions</bold-link> of the service and agree to the processing of my personal data by Harlowe S.A. to the extent necessary for the provision of services defined in the Terms")
            boldLinkAction: () => ConsentPages.openTermsPage()
            Accessible.name: linkText
        }
    }

    ConsentCheckboxRow {
        id: privacyRow

        Layout.fillWidth: true
        text: privacy.plainText
        value: root.privacy.value
        isError: root.privacy.errors.length > 0
        action: root.privacyAction

        TaggedText {
            id: privacy

            style: AppTextStyles.regular14
            text: qsTr("I declare that I have read and accept the <bold-link>Privacy Policy</bold-link>")
            boldLinkAction: () => ConsentPages.openPrivacyPolicyPage()
            Accessible.name: linkText
        }
    }

    ConsentCheckboxRow {
        Layout.fillWidth: true
        text: marketing.plainText
        value: root.marketing.value
        action: root.marketingAction

        TaggedText {
            id: marketing

            style: AppTextStyles.regular14
            text: qsTr("I consent to receiving marketing and commercial information from Harlowe S.A. at my email address <optional>(Optional)</optional>")
        }
    }

    AppText {
        Layout.fillWidth: true
        visible: text !== ""
        style: AppTextStyles.regular14
        color: AppTheme.red
        text: root.refusal
        wrapMode: Text.Wrap

        Announcement {
            text: (parent as AppText)?.text ?? ""
        }
    }
}
