import QtQuick

import Orvo.Ui

Item {
    id: root

    property string first: "2010-01-01"
    property string last: "2024-06-10"
    property string chosen

    width: 1280
    height: 720

    SecondaryButton {
        text: "Choose"
        action: () => picker.showDatePickerDialog(root.chosen || "2024-05-31", root.first, root.last, true)
    }

    AppDatePickerDialog {
        id: picker

        onDateChosen: day => root.chosen = day
    }
}
