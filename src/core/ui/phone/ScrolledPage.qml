import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// A phone's page that scrolls under its title. The `ending`, such as buttons, stays visible at the
// bottom, but scrolls with the content if the on-screen keyboard is open or the page is low.
PageScaffold {
    id: root

    required property string title
    property alias titleDetail: head.titleDetail
    property alias actions: head.actions // at the end of the title's line
    property alias backAction: head.backAction
    property alias ending: foot.content
    property alias spacing: column.spacing
    default property alias body: column.data

    flickable: area

    header: PhonePageHeader {
        id: head

        title: root.title
    }

    content: Item {
        id: contentArea

        ScrollArea {
            id: area

            width: parent.width
            height: parent.height - (foot.parent === contentArea ? foot.height : 0)

            content: ResponsiveWidthBuilder {
                id: frame

                maxContentWidth: 640
                horizontalPadding: sidePadding
                verticalPadding: 24

                ColumnLayout {
                    spacing: 0

                    ColumnLayout {
                        id: column

                        spacing: 24
                        Layout.fillWidth: true
                    }

                    Item {
                        id: end

                        visible: foot.parent === this
                        implicitHeight: foot.height
                        Layout.fillWidth: true
                    }
                }
            }
        }

        ContentBox {
            id: foot

            parent: OnScreenKeyboard.isOpen || root.height < 280 ? end : contentArea
            y: parent === contentArea ? contentArea.height - height : 0
            width: parent.width
            height: visible ? implicitHeight : 0
            visible: content !== null
            horizontalPadding: parent === contentArea ? frame.sidePadding : 0
            topPadding: parent === contentArea ? 16 : 24
            bottomPadding: parent === contentArea ? 16 : 0
        }
    }
}
