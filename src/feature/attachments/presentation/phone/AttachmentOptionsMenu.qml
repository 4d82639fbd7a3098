pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Attachments
import Orvo.Ui

// Covers an attachment on a phone. A long press or the Menu key opens a sheet with the actions for
// it. Taps go through to the attachment, but the end of a swipe doesn't count as a tap.
MouseArea {
    id: root

    required property peek attachment
    required property interlocutor interlocutor
    property Item tile: parent // receives the Menu key
    property bool tellsOfSaving: false

    property OptionsSheet sheet: null
    property point start // where the press began

    function open() {
        if (!sheet)
            sheet = sheets.createObject(root);
        sheet.cubit.watchDownloads(attachment, interlocutor);
        sheet.open();
    }

    propagateComposedEvents: true
    onPressed: mouse => start = Qt.point(mouse.x, mouse.y)
    onClicked: mouse => mouse.accepted = Math.hypot(mouse.x - start.x, mouse.y - start.y) > Application.styleHints.startDragDistance
    onPressAndHold: open()

    Connections {
        target: root.tile.Keys

        function onMenuPressed() {
            root.open();
        }
    }

    Component {
        id: sheets

        OptionsSheet {
            id: sheet

            property AttachmentDownloadCubit cubit: AttachmentDownloadCubit {
                onSaved: {
                    if (root.tellsOfSaving)
                        sheet.tell(qsTr("File has been saved"));
                }
            }
            readonly property MenuTextEntry saving: MenuTextEntry {
                text: qsTr("Download")
                icon: IconAssets.download
                action: () => sheet.cubit.download()
            }
            readonly property MenuTextEntry copying: MenuTextEntry {
                text: qsTr("Copy link")
                icon: IconAssets.copy
                action: () => {
                    Clipboard.copyText(root.attachment.link);
                    sheet.tell(sheet.cubit.state.isFile ? qsTr("File has been copied") : qsTr("Link has been copied"));
                }
            }

            function tell(notice: string) {
                root.SnackbarScope.controller?.showSuccess(notice);
            }

            title: cubit.state.isFile || cubit.state.isVideo ? qsTr("File options") : qsTr("Link options")
            entries: cubit.state.isSavable ? [saving, copying] : [copying]
        }
    }
}
