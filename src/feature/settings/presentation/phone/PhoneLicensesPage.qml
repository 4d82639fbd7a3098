pragma ComponentBehavior: Bound

import Orvo.Settings
import Orvo.Ui

// What the program stands on, on a phone.
LicensesPage {
    id: root

    listHead: PhonePageHeader {
        title: qsTr("Used Licenses")
    }

    textsHead: PhonePageHeader {
        title: qsTr("Back to Used Licenses")
        backAction: () => root.cubit.closeLicenses()
    }
}
