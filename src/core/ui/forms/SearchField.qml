import QtQuick

import Orvo.Ui

// A rounded search field with a clear button.
FocusScope {
    id: root

    required property string hint
    property string text
    property bool showSearchIcon: true
    property string announcement // screen readers read this after the text, for example a suggestion
    property alias inputFormatter: input.inputFormatter
    // Replaces the search icon and the clear button.
    property Component suffix: null

    readonly property alias editor: input
    readonly property bool isActive: input.isInUse || input.length > 0

    signal edited(string text)
    signal submitted(string text)
    signal cleared

    function clear() {
        input.cursorPosition = 0; // makes the removal an undo step of its own
        input.remove(0, input.length);
        cleared();
    }

    implicitWidth: 280
    implicitHeight: Math.max(48, input.implicitHeight + 4)

    Rectangle {
        anchors.fill: parent
        radius: AppTheme.textField.decoration.cornerRadius
        color: input.isInUse ? AppTheme.white : AppTheme.greyBackground
        border.color: input.isInUse ? AppTheme.brandYellow : AppTheme.greyBackground

        TapHandler {
            onTapped: input.forceActiveFocus(Qt.MouseFocusReason)
        }

        HoverHandler {
            cursorShape: Qt.IBeamCursor
        }
    }

    FieldInput {
        id: input

        anchors.left: parent.left
        anchors.leftMargin: 16
        anchors.right: root.suffix ? ownSuffix.left : defaultSuffix.left
        anchors.rightMargin: 16
        anchors.top: parent.top
        anchors.bottom: parent.bottom
        anchors.bottomMargin: 2
        verticalAlignment: TextInput.AlignVCenter
        focus: true
        value: root.text
        font: AppTheme.textField.inputStyle.font
        color: root.isActive ? AppTheme.textDark : AppTheme.darkGrey
        Accessible.name: root.hint
        Accessible.description: root.announcement
        Accessible.searchEdit: true

        onEdited: text => root.edited(text)
        onAccepted: root.submitted(text)
        Keys.onEscapePressed: event => {
            event.accepted = length > 0 && !AppTheme.isMobilePlatform; // on phones, this key goes back
            if (event.accepted)
                root.clear();
        }

        AppText {
            anchors.verticalCenter: parent.verticalCenter
            width: parent.width
            visible: input.length === 0 && !input.preeditText
            text: root.hint
            style: AppTheme.textField.hintStyle
            elide: Text.ElideRight
            Accessible.ignored: true
        }
    }

    Loader {
        id: ownSuffix

        anchors.right: parent.right
        anchors.rightMargin: 16
        anchors.verticalCenter: parent.verticalCenter
        sourceComponent: root.suffix
    }

    SearchFieldSuffix {
        id: defaultSuffix

        anchors.right: parent.right
        anchors.rightMargin: 16
        anchors.verticalCenter: parent.verticalCenter
        visible: root.suffix === null
        hasText: input.length > 0
        showSearchIcon: root.showSearchIcon
        onCleared: {
            root.clear();
            input.forceActiveFocus();
        }
    }
}
