import QtQuick

import Orvo.Ui

Column {
    id: root

    property int clicks: 0
    property bool loading: false
    property string followed

    width: 400

    PrimaryButton {
        text: "Save"
        loading: root.loading
        action: () => ++root.clicks
    }
    SecondaryButton {
        text: "Without an action"
    }
    MicroButton {
        text: "Add"
        action: () => ++root.clicks
    }
    TaggedText {
        width: parent.width
        style: AppTextStyles.regular14
        text: "Remove <bold>%1</bold>? <bold-link>Terms</bold-link> <other>"
        values: ["<bold>Jan</bold> & %1"]
        boldLinkAction: () => root.followed = "terms"
    }
    TextChip {
        width: 120
        text: "A job title that needs two lines"
    }
}
