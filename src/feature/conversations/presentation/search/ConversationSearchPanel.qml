pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Conversations
import Orvo.Ui

// The search field, and a button that shows the number of results and opens the filter.
AnimatedReveal {
    id: root

    property ConversationSearchCubit cubit: ConversationSearchCubit {}
    property ConversationFilterPanelCubit filters: ConversationFilterPanelCubit {}

    shown: cubit.state.isFilterSectionOpen
    body: ConversationFiltersPanel {
        cubit: root.filters
        isSearching: root.cubit.state.isSearching
        onCloseRequested: focusReason => {
            toggle.forceActiveFocus(focusReason); // the pressed button disappears
            root.cubit.toggleFilterSection();
        }
    }

    Component.onCompleted: cubit.initConversationSearch()

    RowLayout {
        spacing: 12

        ConversationSearchField {
            cubit: root.cubit
            onSubmitted: root.cubit.startConversationSearch()
            Layout.fillWidth: true
            Layout.maximumWidth: 341
        }

        PrimaryIconButton {
            enabled: root.cubit.state.isSearchable && !root.cubit.state.isSearching
            action: () => root.cubit.startConversationSearch()
        }

        Item {
            Layout.fillWidth: true
        }

        KitTapArea {
            id: toggle

            isToggle: true
            padding: 4
            text: qsTr("Show:") + " " + count.text
            action: () => root.cubit.toggleFilterSection()

            contentItem: RowLayout {
                spacing: 4

                AppText {
                    text: qsTr("Show:")
                    style: AppTextStyles.regular14
                    Accessible.ignored: true
                }

                AnimatedLinkText {
                    id: count

                    text: root.cubit.state.hitCount < 0 ? qsTr("All messages") : qsTr("Selected messages (%n)", "", root.cubit.state.hitCount)
                    isToggle: true
                    action: toggle.action
                    focusPolicy: Qt.NoFocus
                    Accessible.ignored: true
                }

                Item {
                    implicitWidth: 24
                    implicitHeight: 24

                    ExpandChevron {
                        icon: IconAssets.chevron_arrow_down_small
                        expanded: root.cubit.state.isFilterSectionOpen
                    }

                    AccentDot {
                        anchors.right: parent.right
                        opacity: root.cubit.state.isFilterActive ? 1 : 0

                        Behavior on opacity {
                            NumberAnimation {
                                duration: 150
                            }
                        }
                    }
                }
            }
        }
    }
}
