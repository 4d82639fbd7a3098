pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T

import Orvo.Ui

// Shows the entries of a menu on a phone. A tap on an entry closes the sheet.
DialogPopup {
    id: root

    required property string title
    property list<QtObject> entries

    parent: T.Overlay.overlay
    isSheet: true

    contentItem: LazyView {
        active: root.visible
        view: SheetBox {
            horizontalPadding: 12
            closeAction: () => root.close()

            Accessible.role: Accessible.PopupMenu
            Accessible.name: root.title

            ColumnLayout {
                function moveFocus(isForward: bool) {
                    Window.activeFocusItem.nextItemInFocusChain(isForward).forceActiveFocus(Qt.TabFocusReason);
                }

                spacing: 8
                focus: true
                Keys.onDownPressed: moveFocus(true)
                Keys.onUpPressed: moveFocus(false)

                RowLayout {
                    AppText {
                        style: AppTextStyles.bold18
                        text: root.title
                        wrapMode: Text.Wrap
                        maximumLineCount: 2
                        elide: Text.ElideRight
                        Layout.fillWidth: true
                        Layout.leftMargin: 12
                    }

                    TapTargetIconButton {
                        icon: IconAssets.close_medium
                        text: qsTr("Close")
                        action: () => root.close()
                    }
                }

                ScrollableListView {
                    id: options

                    barStyle: AppTheme.smallScrollbar
                    Layout.fillWidth: true
                    Layout.fillHeight: true

                    Repeater {
                        // The list already has dividers between all rows.
                        model: Array.from(root.entries).filter(entry => !(entry instanceof MenuSeparatorEntry))

                        OptionsEntry {
                            required property var modelData

                            width: options.width
                            text: modelData.text
                            view: modelData.view ?? null
                            icon: modelData.icon
                            isIconColored: modelData.isIconColored ?? false
                            iconFill: modelData.iconFill ?? "transparent"
                            action: modelData.action ? () => {
                                root.close();
                                modelData.action();
                            } : null
                        }
                    }
                }
            }
        }
    }
}
