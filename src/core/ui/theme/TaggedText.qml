import QtQuick

import Orvo.Ui

// A text with tags, such as "Remove <bold>%1</bold>?". What `values` put into it never counts as
// tags, and tags that are not the kit's own are shown as they are.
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

    // What a click on <bold-link> and on <underline> does. Null: that link is disabled.
    property var boldLinkAction: null
    property var underlineAction: undefined

    readonly property var linkAction: boldLinkAction || underlineAction || null
    readonly property string plainText: shown((tag, isClosing) => "", letter => letter)

    // The words of its link alone, where screen readers say the others elsewhere.
    readonly property string linkText: /<(bold-link|underline)>(.*?)<\/\1>/.exec(text)?.[2] ?? ""

    // The text with each tag and each special letter replaced.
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
    // Not implicitContentHeight: it misses what another width changes.
    implicitHeight: contentItem.implicitHeight
    // A link can disable itself when it is used; it keeps the keyboard until that leaves.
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
