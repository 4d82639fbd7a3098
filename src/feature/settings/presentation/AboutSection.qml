import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// What there is to know of the program itself.
ColumnLayout {
    spacing: 24

    AppText {
        style: AppTextStyles.bold18
        text: qsTr("About the Application")
        Accessible.role: Accessible.Heading
    }

    AnimatedLinkText {
        style: AppTextStyles.regular14
        text: qsTr("Used Licenses")
        action: () => AppNavigator.goRequested("/user-settings/open-source-licenses", undefined)
    }
}
