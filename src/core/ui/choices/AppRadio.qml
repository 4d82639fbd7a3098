import QtQuick

import Orvo.Ui

// A radio button that is selected if its value equals `groupValue`. A click passes the value to the
// action. Without an action it is disabled.
KitTapArea {
    id: root

    required property var value
    property var groupValue
    property string question // the question of the group, for screen readers

    readonly property bool isSelected: value === groupValue
    readonly property color markColor: {
        if (!enabled)
            return FormColors.disabledText;
        return isSelected ? AppTheme.brandYellow : AppTheme.textDark;
    }

    function click() {
        if (enabled && !isSelected)
            action(value);
    }

    // Returns the visible radio buttons inside `item`. The group of a radio button is in the
    // nearest ancestor that contains several radio buttons.
    function radiosIn(item: Item): var {
        if (item instanceof AppRadio)
            return item.visible ? [item] : [];
        return Array.from(item.children).reduce((found, child) => found.concat(radiosIn(child)), []);
    }

    function chooseNext(step: int) {
        let radios = [];
        for (let above = parent; above && radios.length < 2; above = above.parent)
            radios = radiosIn(above);
        radios = radios.filter(radio => radio.enabled);
        const next = radios[(radios.indexOf(root) + step + radios.length) % radios.length];
        next.forceActiveFocus(Qt.TabFocusReason);
        next.click();
    }

    Keys.onUpPressed: chooseNext(-1)
    Keys.onLeftPressed: chooseNext(-1)
    Keys.onDownPressed: chooseNext(1)
    Keys.onRightPressed: chooseNext(1)

    keepsEditorFocus: false // the arrow keys need the focus
    implicitWidth: 24
    implicitHeight: 24
    hitMargin: 8

    Accessible.role: Accessible.RadioButton
    Accessible.description: question
    Accessible.checkable: true
    Accessible.checked: isSelected
    Accessible.onToggleAction: click()

    background: FocusFrame {
        visible: root.visualFocus
        radius: width / 2
    }

    contentItem: Item {
        Rectangle {
            anchors.centerIn: parent
            width: 18
            height: 18
            radius: 9
            color: "transparent"
            border.width: 2
            border.color: root.markColor

            Rectangle {
                anchors.centerIn: parent
                visible: root.isSelected
                width: 10
                height: 10
                radius: 5
                color: root.markColor
            }
        }
    }
}
