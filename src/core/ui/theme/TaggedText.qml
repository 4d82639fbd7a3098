import QtQuick

import Orvo.Ui

// A text with tags, such as "Remove <bold>%1</bold>?". Tags in `values` and unknown tags are shown
// as they are.
KitControl {
    id: root

    required property string text
    property var values: []
    property textStyle style: AppTextStyles.bold20
    property color color: style.color
    property color optionalColor: AppTheme.greyText
    property int horizontalAlignment: Text.AlignLeft
    property int wrapMode: Text.Wrap
    property int elide: Text.ElideNone
    property int maximumLineCount: 100

    // The actions of the links <bold-link> and <underline>. Null disables the link.
    property var boldLinkAction: null
    property var underlineAction: undefined

    readonly property var linkAction: boldLinkAction || underlineAction || null
    readonly property string plainText: shown((tag, isClosing) => "", letter => letter)

    // The link's text: its accessible name in views where another control has the whole text.
    readonly property string linkText: /<(bold-link|underline)>(.*?)<\/\1>/.exec(text)?.[2] ?? ""

    // The text, with each tag replaced by showTag() and each special character by escape().
    function shown(showTag, escape) {
        return text.replace(/<(\/?)([a-z][a-z0-9-]*)>|%([1-9])|[&<>\n]/g, (match, slash, tag, value) => {
            if (tag && tags[tag])
                return showTag(tag, slash === "/");
            const letters = value ? String(values[value - 1] ?? match) : match;
            return letters.replace(/[&<>\n]/g, escape);
        });
    }

    readonly property var tags: ({
        "bold": ["<b>", "</b>"],
        "bold-700": ["<b>", "</b>"],
        "bold-underline": ["<b><u>", "</u></b>"],
        "bold-link": boldLinkAction ? ["<a href='bold-link'><b>", "</b></a>"] : ["<b><u>", "</u></b>"],
        "underline": underlineTag(),
        "optional": [`<font color='${optionalColor}'>`, "</font>"]
    })

    function underlineTag() {
        if (underlineAction === undefined)
            return ["<u>", "</u>"];
        return underlineAction ? ["<a href='underline'>", "</a>"] : [`<font color='${FormColors.disabledText}'><u>`, "</u></font>"];
    }

    implicitWidth: implicitContentWidth
    // Not implicitContentHeight, which isn't updated when the width changes.
    implicitHeight: contentItem.implicitHeight
    // If a link is disabled by its own action, it keeps the focus until the user moves the focus.
    focusPolicy: linkAction || activeFocus ? Qt.TabFocus : Qt.NoFocus

    Keys.onReturnPressed: if (linkAction) linkAction()
    Keys.onEnterPressed: if (linkAction) linkAction()

    Accessible.role: linkAction ? Accessible.Link : Accessible.StaticText
    Accessible.name: plainText
    Accessible.onPressAction: if (linkAction) linkAction()

    contentItem: AppText {
        style: root.style
        color: root.color
        linkColor: root.color
        textFormat: Text.StyledText
        text: root.shown((tag, isClosing) => root.tags[tag][isClosing ? 1 : 0],
            letter => ({ "&": "&amp;", "<": "&lt;", ">": "&gt;", "\n": "<br>" })[letter])
        horizontalAlignment: root.horizontalAlignment
        wrapMode: root.wrapMode
        elide: root.elide
        maximumLineCount: root.maximumLineCount
        onLinkActivated: link => {
            root.forceActiveFocus(Qt.MouseFocusReason);
            link === "underline" ? root.underlineAction() : root.boldLinkAction();
        }

        Accessible.ignored: true

        HoverHandler {
            cursorShape: (parent as Text).hoveredLink ? Qt.PointingHandCursor : Qt.ArrowCursor
        }
    }

    background: FocusFrame {
        visible: root.visualFocus
    }
}
