pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Conversations
import Orvo.Ui

// Shows the last conversations, newest first, or search results, below the heading of the page.
FocusScope {
    id: root

    default property alias heading: top.content
    property alias row: list.delegate
    readonly property alias list: list
    readonly property alias bar: top // contains the heading
    property url callBar // view of the calls feature that leads back to the current call

    // Whether this page shows all conversations, and whether it shows search results.
    property bool showsAll: true
    property bool showsFound: true

    property ConversationListCubit cubit: ConversationListCubit {}
    property ConversationListHeaderCubit header: ConversationListHeaderCubit {}

    readonly property int content: header.state.content

    // One of the views that replace each other in the list area. It exists only while it is shown.
    component Content: FadeSwitch {
        id: contentView

        property alias view: lazy.view
        property alias item: lazy.item

        anchors.fill: parent

        LazyView {
            id: lazy

            anchors.fill: parent
            active: contentView.isShown || contentView.opacity > 0 // stays while another page covers this one
        }
    }

    // A list of search results.
    component FoundContent: Content {
        id: found

        readonly property HoverableItemList list: item as HoverableItemList

        Connections {
            target: root.header

            function onFound() {
                found.list?.positionViewAtBeginning();
            }
        }
    }

    focus: true

    Component.onCompleted: {
        cubit.startConversationList();
        if (showsFound)
            header.followSearchResults();
    }

    // When the user returns to the page, loads changes made on other devices.
    onVisibleChanged: {
        if (visible && showsAll)
            cubit.refreshConversationList();
    }

    Loader {
        id: callBar

        width: parent.width
        source: root.callBar
    }

    EdgeShadow {
        id: top

        readonly property HoverableItemList shownList: hits.list ?? summaries.list ?? list

        anchors.top: callBar.bottom
        width: parent.width
        z: 1
        active: shownList.contentY - shownList.originY > 8
        padding: 24
        bottomPadding: 16
    }

    Item {
        anchors.top: top.bottom
        anchors.bottom: parent.bottom
        anchors.left: parent.left
        anchors.right: parent.right
        anchors.leftMargin: 12

        FadeSwitch {
            anchors.fill: parent
            isShown: root.content === ConversationListContent.FoundConversations || (root.showsAll && root.content === ConversationListContent.AllConversations)

            ConversationScrollList {
                id: list

                anchors.fill: parent
                focus: true
                model: root.cubit.conversations
                onShownRowsChanged: (first, last) => root.cubit.showRows(first, last)

                Connections {
                    target: root.cubit

                    function onFilterChanged() {
                        list.positionViewAtBeginning();
                    }
                }
            }

            PageLoader {
                anchors.centerIn: parent
                visible: root.cubit.state.isLoading
            }

            AppText {
                anchors.centerIn: parent
                visible: root.cubit.state.isEmpty && !root.cubit.state.isLoading
                text: qsTr("No new messages.")
                style: AppTextStyles.regular16
                color: AppTheme.greyText

                Announcement {
                    text: (parent as AppText)?.text ?? ""
                }
            }
        }

        Content {
            isShown: root.content === ConversationListContent.Loading
            view: SkeletonShimmer {
                clip: true

                Column {
                    spacing: 1

                    Repeater {
                        model: 12

                        ConversationSkeletonRow {
                            width: list.width - 12
                            height: list.rowHeight
                        }
                    }
                }
            }
        }

        Content {
            isShown: root.content === ConversationListContent.Error
            view: AppText {
                text: qsTr("Something went wrong, try again.")
                style: AppTextStyles.regular16
                color: AppTheme.red
                horizontalAlignment: Text.AlignHCenter
                verticalAlignment: Text.AlignVCenter

                Announcement {
                    text: (parent as AppText)?.text ?? ""
                }
            }
        }

        Content {
            isShown: root.content === ConversationListContent.NothingFound
            view: AppText {
                text: qsTr("Not found.")
                style: AppTextStyles.regular16
                color: AppTheme.greyText
                horizontalAlignment: Text.AlignHCenter
                verticalAlignment: Text.AlignVCenter

                Announcement {
                    text: (parent as AppText)?.text ?? ""
                }
            }
        }

        FoundContent {
            id: hits

            isShown: root.content === ConversationListContent.MessageHits
            view: HoverableItemList {
                id: hitList

                model: root.header.entries

                delegate: MessageHitRow {
                    list: hitList
                    searchText: root.header.state.searchText
                }
            }
        }

        FoundContent {
            id: summaries

            isShown: root.content === ConversationListContent.ConversationSummaries
            view: HoverableItemList {
                id: summaryList

                model: root.header.entries

                delegate: ConversationSummaryItem {
                    list: summaryList
                }
            }
        }
    }
}
