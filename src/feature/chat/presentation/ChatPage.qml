import QtQuick

import Orvo.Chat
import Orvo.Ui

// A chat: its messages, and the composer for new ones.
FocusScope {
    id: root

    required property interlocutor interlocutor
    property string messageId: ""
    property string conversationId: ""
    // The URLs of views from other features. Each view gets the interlocutor.
    property url header // shows the interlocutor
    property url callBanner
    property url callButton
    property url attachButton
    property url attachments // of one message
    // Phones use another composer and another bubble width.
    property url composer: Qt.resolvedUrl("ChatComposer.qml")
    property real bubbleWidth: 0.75 // max. fraction of the available width

    property ChatMessagesCubit cubit: ChatMessagesCubit {}
    property SnackbarController notices: SnackbarController {}
    readonly property bool isLow: AppTheme.isMobilePlatform && height < 240 // a phone in landscape with its on-screen keyboard
    readonly property bool isInFront: visible && cubit.state.isLookedAt

    // Called when the open chat is opened again. Shows the newest message, unless the chat was
    // opened at a certain message.
    function openAgain() {
        if (messageId === "")
            messages.goToNewest();
        focusComposer();
        forceActiveFocus();
    }

    // Does nothing on phones, where the focus would open the on-screen keyboard.
    function focusComposer() {
        if (AppTheme.isMobilePlatform)
            return;
        composerLoader.focus = true;
        composerLoader.item?.takeFocus();
    }

    // Keys that are typed after a click on a message or a button go to the composer.
    Keys.forwardTo: [typing]

    TypingStart {
        id: typing

        visible: !AppTheme.isMobilePlatform // an invisible item receives no keys
        onStarted: root.focusComposer()
    }

    focus: true
    Component.onCompleted: cubit.openConversation(interlocutor, messageId, conversationId)
    onVisibleChanged: {
        if (visible)
            focusComposer();
    }

    EdgeShadow {
        id: header

        width: parent.width
        height: root.isLow ? 0 : implicitHeight
        visible: !root.isLow
        z: 1
        active: messages.contentY > messages.originY

        InterlocutorView {
            interlocutor: root.interlocutor
            view: root.header
        }
    }

    Announcement {
        id: announcement

        readonly property Connections arrivals: Connections {
            target: root.cubit

            function onTextArrived(senderName, text) {
                announcement.say(senderName + ": " + text);
            }
        }
    }

    FadingDivider {
        id: divider

        anchors.top: header.bottom
        width: parent.width
        shown: !header.active
    }

    InlineSnackbarArea {
        anchors.top: divider.bottom
        anchors.bottom: composer.top
        width: parent.width
        controller: root.notices

        Item {
            ChatMessageList {
                id: messages

                anchors.fill: parent
                anchors.topMargin: callBanner.end // so that the banner doesn't cover the oldest message
                cubit: root.cubit
                interlocutor: root.interlocutor
                attachmentsView: root.attachments
                isInFront: root.isInFront
                bubbleWidth: root.bubbleWidth
            }

            InterlocutorView {
                id: callBanner

                readonly property real end: item !== null && item.visible ? y + height : 0

                anchors.left: parent.left
                anchors.right: parent.right
                anchors.margins: 24
                y: 8
                interlocutor: root.interlocutor
                view: root.callBanner
            }

            PageLoader {
                anchors.centerIn: parent
                visible: !root.cubit.state.isLoaded
            }

            PageLoader {
                anchors.horizontalCenter: parent.horizontalCenter
                y: 8
                visible: root.cubit.state.isLoadingOlder && messages.contentY - messages.originY < height
            }

            PageLoader {
                anchors.horizontalCenter: parent.horizontalCenter
                anchors.bottom: parent.bottom
                visible: root.cubit.state.isLoadingNewer && messages.distanceToNewest < height
            }

            AppText {
                anchors.centerIn: parent
                visible: root.cubit.state.isLoaded && !root.cubit.state.hasMessages && !root.cubit.state.isOutOfReach
                text: root.cubit.state.isConference ? qsTr("Start group conversation.") : qsTr("Start conversation with user.")
                style: AppTextStyles.regular14
                color: AppTheme.darkGrey
            }

            ErrorView {
                anchors.centerIn: parent
                visible: root.cubit.state.isOutOfReach
                refresh: () => root.cubit.goToNewest()
            }

            FadeSwitch {
                anchors.horizontalCenter: parent.horizontalCenter
                anchors.bottom: parent.bottom
                anchors.bottomMargin: 12
                width: toNewest.width
                height: toNewest.height
                isShown: messages.count > 5 && !root.cubit.state.isAtNewest

                SmallIconButton {
                    id: toNewest

                    text: qsTr("To the newest message")
                    action: () => messages.goToNewest()
                }
            }
        }
    }

    EdgeShadow {
        id: composer

        anchors.bottom: parent.bottom
        width: parent.width
        height: Math.min(implicitHeight, 290, AppTheme.isMobilePlatform ? 0.6 * root.height : 290)
        z: 1
        direction: EdgeShadow.Up
        active: messages.distanceToNewest > 8

        Loader {
            id: composerLoader

            focus: !AppTheme.isMobilePlatform // keeps the on-screen keyboard closed
            Component.onCompleted: setSource(root.composer, {
                interlocutor: root.interlocutor,
                callButton: root.callButton,
                attachButton: root.attachButton,
                notices: root.notices,
                isInFront: Qt.binding(() => root.isInFront),
                focus: true
            })
        }
    }
}
