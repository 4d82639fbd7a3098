import QtQuick

import Orvo.Ui

// The clear button of a search field, or the search icon while the field is empty.
Item {
    id: root

    required property bool hasText
    property bool showSearchIcon: true

    signal cleared

    implicitWidth: hasText || showSearchIcon ? 24 : 0
    implicitHeight: 24

    FieldTrailingIcon {
        visible: root.hasText
        icon: IconAssets.close_medium
        text: qsTr("Clear")
        action: root.cleared
    }

    SvgIcon {
        visible: !root.hasText && root.showSearchIcon
        icon: IconAssets.search
        tint: FormColors.searchIcon
    }
}
