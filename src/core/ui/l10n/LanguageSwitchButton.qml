import QtQuick

import Orvo.Ui

// Switches the interface to the other language. Shows the flag of that language.
KitTapArea {
    id: root

    property LanguageCubit cubit: LanguageCubit {}
    readonly property bool isPolish: cubit.state.code === "pl"

    implicitWidth: 34
    implicitHeight: 34
    padding: 2
    // The name of the other language, in that language.
    text: isPolish ? "English" : "Polski"
    action: () => cubit.switchInterfaceLanguage()

    contentItem: SvgIcon {
        icon: root.isPolish ? IconAssets.great_britain_flag : IconAssets.poland_flag
        size: 30
    }

    background: Rectangle {
        radius: width / 2
        color: "transparent"
        border.width: 2
        border.color: root.visualFocus ? AppTheme.textDark : AppTheme.greyBorder
    }
}
