pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Templates as T

import Orvo.Ui

// A menu without its own button. All rows of a list can share one menu: `openAt()` opens it at any
// item.
KitPopup {
    id: root

    property string text // for screen readers
    property list<QtObject> entries
    property bool isKeyboardUsed: false
    // -99 if no entry is hovered. Not -1, because separators are hidden beside the hovered index,
    // and -1 is beside the first row.
    property int hoveredIndex: -99
    readonly property real widestEntry: {
        let widest = 0;
        for (let i = 0; i < rows.count; ++i)
            widest = Math.max(widest, rows.itemAt(i)?.implicitWidth ?? 0);
        return widest;
    }

    readonly property bool hasIcons: {
        for (let i = 0; i < entries.length; ++i) {
            if (entries[i].icon)
                return true;
        }
        return false;
    }

    // Opens the menu at a point of `item`, such as the pointer's position.
    function openAt(item: Item, place: point, byKeyboard: bool) {
        parent = item;
        x = place.x;
        y = place.y;
        isKeyboardUsed = byKeyboard;
        open();
    }

    // Focuses the next enabled entry after `index`. `step` is 1 for downwards and -1 for upwards.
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

    margins: 8
    implicitWidth: Math.min(widestEntry, (parent?.Window.width ?? 0) - 2 * margins)
    implicitHeight: implicitContentHeight
    focus: true
    closePolicy: T.Popup.CloseOnEscape | T.Popup.CloseOnPressOutside
    onIsParentInViewChanged: {
        if (!isParentInView)
            close();
    }
    onOpened: {
        if (isKeyboardUsed)
            focusFrom(-1, 1);
        else
            column.forceActiveFocus();
    }

    background: Item {
        BoxShadow {
            anchors.fill: parent
            radius: surface.radius
            shadow: AppTheme.smallShadow
        }
        Rectangle {
            id: surface

            anchors.fill: parent
            anchors.margins: -0.5 // the entries would cover an inner border
            radius: 12
            color: AppTheme.white
            border.width: 0.5
            border.pixelAligned: false
            border.color: Qt.alpha(AppTheme.smallShadow.color, AppTheme.smallShadow.color.a / 2)
        }
    }

    // Not a layout, because in Qt 6.4 a layout would arrange entries that are already destroyed.
    contentItem: Column {
        id: column

        focus: true

        Accessible.role: Accessible.PopupMenu
        Accessible.name: root.text

        Keys.onDownPressed: root.focusFrom(-1, 1)
        Keys.onUpPressed: root.focusFrom(rows.count, -1)
        Keys.onPressed: event => {
            event.accepted = event.key === Qt.Key_Home || event.key === Qt.Key_End;
            if (event.key === Qt.Key_Home)
                root.focusFrom(-1, 1);
            else if (event.key === Qt.Key_End)
                root.focusFrom(rows.count, -1);
        }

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
                    root.close();
                    modelData.action();
                } : null

                width: column.width
                Keys.onDownPressed: root.focusFrom(index, 1)
                Keys.onUpPressed: root.focusFrom(index, -1)

                view: {
                    if (modelData instanceof MenuSeparatorEntry)
                        return separator;
                    return modelData instanceof MenuViewEntry ? viewEntry : textEntry;
                }

                HoverHandler {
                    enabled: !(row.modelData instanceof MenuSeparatorEntry)
                    onHoveredChanged: {
                        if (hovered)
                            root.hoveredIndex = row.index;
                        else if (root.hoveredIndex === row.index)
                            root.hoveredIndex = -99;
                    }
                }

                Component {
                    id: textEntry

                    OptionsTextButton {
                        text: row.modelData.text
                        icon: row.modelData.icon
                        reservesIconSpace: root.hasIcons
                        isIconColored: row.modelData.isIconColored
                        iconFill: row.modelData.iconFill
                        Accessible.checkable: row.modelData.isCurrent
                        Accessible.checked: row.modelData.isCurrent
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
                        shown: Math.abs(root.hoveredIndex - row.index) !== 1
                    }
                }
            }
        }
    }
}
