pragma ComponentBehavior: Bound

import Orvo.Settings
import Orvo.Ui

// The packages that the program uses and their licences, on a phone.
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
