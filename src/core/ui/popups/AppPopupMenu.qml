pragma ComponentBehavior: Bound

import QtQml.Models
import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T

import Orvo.Ui

// A button with a menu. The menu is created when it is first opened.
KitTapArea {
    id: root

    enum QVMenuAlignment { BottomLeft, BottomRight, TopRight }

    property int alignment: AppPopupMenu.BottomLeft
    // From the anchor's far corner: the menu's own corner, away from the anchor and down. As it
    // is, the two stand in line.
    property point offset: Qt.point(-width, 0)
    property list<QtObject> entries
    default property alias anchor: root.contentItem
    readonly property bool isOpen: menu !== null && menu.opened
    readonly property T.Popup menu: menus.object as T.Popup
    property bool isKeyboardUsed: false

    signal openChanged(bool isOpen)

    function open() {
        isKeyboardUsed = visualFocus;
        menus.active = true;
        menu.open();
    }
    function close() {
        menu?.close();
    }

    action: () => isOpen ? close() : open()
    onVisibleChanged: {
        if (!visible)
            close();
    }

    Accessible.role: Accessible.ButtonMenu

    data: Instantiator {
        id: menus

        active: false

        KitPopup {
            id: popup

            // None is hovered at first. Far from every index, also from that before the first one.
            property int hoveredIndex: -99

            // Gives the keyboard to the next entry that can be chosen, in this direction.
            function focusFrom(index: int, step: int) {
                for (let left = rows.count; left > 0; --left) {
                    index = (index + step + rows.count) % rows.count;
                    const button = (rows.itemAt(index) as LazyView).item as OptionsEntryButton;
                    if (button?.enabled) {
                        button.forceActiveFocus();
                        button.focusReason = Qt.TabFocusReason;
                        return;
                    }
                }
            }

            parent: root
            x: root.alignment === AppPopupMenu.BottomLeft ? root.width + root.offset.x : -width - root.offset.x
            y: root.height + root.offset.y
            margins: 8
            implicitWidth: Math.min(implicitContentWidth, root.Window.width - 2 * margins)
            implicitHeight: implicitContentHeight
            focus: true
            closePolicy: T.Popup.CloseOnEscape | T.Popup.CloseOnPressOutsideParent
            onOpened: {
                if (root.isKeyboardUsed)
                    focusFrom(-1, 1);
                else
                    column.forceActiveFocus();
                root.openChanged(true);
            }
            onClosed: root.openChanged(false)

            background: Item {
                BoxShadow {
                    anchors.fill: parent
                    radius: surface.radius
                    shadow: AppTheme.smallShadow
                }
                Rectangle {
                    id: surface

                    anchors.fill: parent
                    anchors.margins: -0.5 // the entries cover what lies inside
                    radius: 12
                    color: AppTheme.white
                    border.width: 0.5
                    border.pixelAligned: false
                    border.color: Qt.alpha(AppTheme.smallShadow.color, AppTheme.smallShadow.color.a / 2)
                }
            }

            contentItem: ColumnLayout {
                id: column

                spacing: 0
                focus: true

                Accessible.role: Accessible.PopupMenu
                Accessible.name: root.text

                Keys.onDownPressed: popup.focusFrom(-1, 1)
                Keys.onUpPressed: popup.focusFrom(rows.count, -1)

                Repeater {
                    id: rows

                    model: root.entries

                    LazyView {
                        id: row

                        required property var modelData
                        required property int index

                        readonly property int position: {
                            if (rows.count === 1)
                                return OptionsEntryButton.Only;
                            if (index === 0)
                                return OptionsEntryButton.Leading;
                            return index === rows.count - 1 ? OptionsEntryButton.Trailing : OptionsEntryButton.Center;
                        }
                        readonly property var choose: modelData.action ? () => {
                            popup.close();
                            modelData.action();
                        } : null

                        Layout.fillWidth: true
                        Keys.onDownPressed: popup.focusFrom(index, 1)
                        Keys.onUpPressed: popup.focusFrom(index, -1)

                        view: {
                            if (modelData instanceof MenuSeparatorEntry)
                                return separator;
                            return modelData instanceof MenuViewEntry ? viewEntry : textEntry;
                        }

                        HoverHandler {
                            enabled: !(row.modelData instanceof MenuSeparatorEntry)
                            onHoveredChanged: {
                                if (hovered)
                                    popup.hoveredIndex = row.index;
                                else if (popup.hoveredIndex === row.index)
                                    popup.hoveredIndex = -99;
                            }
                        }

                        Component {
                            id: textEntry

                            OptionsTextButton {
                                text: row.modelData.text
                                icon: row.modelData.icon
                                position: row.position
                                action: row.choose
                            }
                        }
                        Component {
                            id: viewEntry

                            OptionsEntryButton {
                                text: row.modelData.text
                                icon: row.modelData.icon
                                position: row.position
                                action: row.choose

                                LazyView {
                                    view: row.modelData.view
                                }
                            }
                        }
                        Component {
                            id: separator

                            FadingDivider {
                                shown: Math.abs(popup.hoveredIndex - row.index) !== 1
                            }
                        }
                    }
                }
            }
        }
    }
}
