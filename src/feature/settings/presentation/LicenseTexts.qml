pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Settings
import Orvo.Ui

// All licences of one package, one after the other.
FocusScope {
    id: root

    required property string packageName
    required property QtObject paragraphs
    required property Component head // with a button that returns to the list of packages

    signal closed

    Keys.onEscapePressed: closed()
    onPackageNameChanged: list.positionViewAtBeginning()

    ColumnLayout {
        anchors.fill: parent
        spacing: AppTheme.isMobilePlatform ? 8 : 24

        LazyView {
            view: root.head
            Layout.fillWidth: true
        }

        AppText {
            style: AppTextStyles.bold20
            text: root.packageName
            wrapMode: Text.Wrap
            Accessible.role: Accessible.Heading
            Layout.fillWidth: true
            Layout.leftMargin: 24
            Layout.rightMargin: 24
        }

        ListView {
            id: list

            function scrollBy(distance: real) {
                const last = originY + Math.max(0, contentHeight - height);
                contentY = Math.max(originY, Math.min(last, contentY + distance));
            }

            focus: true
            activeFocusOnTab: true
            model: root.paragraphs
            clip: true
            boundsBehavior: Flickable.StopAtBounds
            Layout.fillWidth: true
            Layout.fillHeight: true
            Layout.leftMargin: 24
            Layout.rightMargin: 24
            Layout.bottomMargin: 24
            Accessible.role: Accessible.List
            Accessible.name: root.packageName

            Keys.onPressed: event => {
                const moves = {
                    [Qt.Key_Up]: () => scrollBy(-40),
                    [Qt.Key_Down]: () => scrollBy(40),
                    [Qt.Key_PageUp]: () => scrollBy(-height),
                    [Qt.Key_PageDown]: () => scrollBy(height),
                    [Qt.Key_Home]: () => positionViewAtBeginning(),
                    [Qt.Key_End]: () => positionViewAtEnd()
                };
                event.accepted = event.key in moves;
                if (event.accepted)
                    moves[event.key]();
            }

            AppScrollBar.vertical: AppScrollBar {}

            delegate: Item {
                id: paragraph

                required property licenseParagraphRow item

                width: list.width - 12
                height: text.y + text.height + 12

                FadingDivider {
                    y: 4
                    width: parent.width
                    visible: paragraph.item.beginsEntry
                }

                AppText {
                    id: text

                    x: 12 * Math.max(0, paragraph.item.indent)
                    y: paragraph.item.beginsEntry ? 20 : 0
                    width: parent.width - x
                    style: AppTextStyles.regular14
                    text: paragraph.item.text
                    wrapMode: Text.Wrap
                    horizontalAlignment: paragraph.item.isCentred ? Text.AlignHCenter : Text.AlignLeft
                }
            }
        }
    }
}
