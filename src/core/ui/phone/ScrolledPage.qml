import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// A phone's page that scrolls under its title. What ends it, such as its buttons, stays in sight
// below, unless the on-screen keyboard of a turned phone needs the room.
PageScaffold {
    id: root

    required property string title
    property alias actions: head.actions // at the end of the title's line
    property alias ending: foot.content
    property alias spacing: column.spacing
    default property alias body: column.data

    flickable: area

    header: PhonePageHeader {
        id: head

        title: root.title
    }

    content: Item {
        ScrollArea {
            id: area

            anchors.top: parent.top
            anchors.bottom: foot.top
            width: parent.width

            content: ResponsiveWidthBuilder {
                id: frame

                maximumContentWidth: 640
                horizontalPadding: sidePadding
                verticalPadding: 24

                ColumnLayout {
                    id: column

                    spacing: 24
                }
            }
        }

        ContentBox {
            id: foot

            anchors.bottom: parent.bottom
            width: parent.width
            height: visible ? implicitHeight : 0
            visible: content !== null && root.height > 280
            horizontalPadding: frame.sidePadding
            verticalPadding: 16
        }
    }
}
