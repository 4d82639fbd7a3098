pragma ComponentBehavior: Bound

import QtQml.Models
import QtQuick
import QtQuick.Templates as T

import Orvo.Ui

// A button that opens a menu, or a sheet on phones. The menu is created when it is first opened.
KitTapArea {
    id: root

    enum QVMenuAlignment { BottomLeft, BottomRight, TopRight }

    property int alignment: AppPopupMenu.BottomLeft
    // The horizontal and vertical gap between the button and the menu. By default, the menu is
    // directly below the button and aligned with one of its edges.
    property point offset: Qt.point(-width, 0)
    property list<QtObject> entries
    default property alias anchor: root.contentItem
    readonly property bool isOpen: menu !== null && menu.opened
    property T.Popup menu: null

    function open() {
        if (!menu) {
            menus.active = !AppTheme.isMobilePlatform;
            menu = menus.object ?? createSheet();
        }
        if (menu instanceof MenuPopup)
            menu.isKeyboardUsed = visualFocus;
        menu.open();
    }
    function createSheet() {
        const sheet = Qt.createComponent("OptionsSheet.qml").createObject(root, {
            title: Qt.binding(() => text)
        });
        sheet.entries = Qt.binding(() => entries); // Qt can't pass lists as initial properties
        return sheet;
    }
    function close() {
        menu?.close();
    }

    action: () => isOpen ? close() : open()
    // A click that closes the menu doesn't move the focus.
    focusPolicy: isOpen ? Qt.TabFocus : Qt.StrongFocus
    onVisibleChanged: {
        if (!visible)
            close();
    }

    Accessible.role: Accessible.ButtonMenu

    data: Instantiator {
        id: menus

        active: false

        MenuPopup {
            // Opens upwards if there is too little space below.
            readonly property bool isAbove: {
                const above = root.mapToItem(null, 0, 0).y;
                const below = root.Window.height - above - root.height;
                return visible && height + root.offset.y + margins > below && above > below;
            }

            parent: root
            text: root.text
            entries: root.entries
            x: root.alignment === AppPopupMenu.BottomLeft ? root.width + root.offset.x : -width - root.offset.x
            y: isAbove ? -height - root.offset.y : root.height + root.offset.y
            closePolicy: T.Popup.CloseOnEscape | T.Popup.CloseOnPressOutsideParent
        }
    }
}
