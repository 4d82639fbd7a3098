pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Conversations
import Orvo.Ui

// The filter's options: side by side, or below each other on a narrow phone.
GridLayout {
    id: root

    required property ConversationFilterPanelCubit cubit
    required property Component contactChoice

    readonly property conversationFilterPanelState filter: cubit.state
    readonly property bool isNarrow: AppTheme.isMobilePlatform && width < 560

    // A group of two options. The details are shown while the second one is chosen.
    component Section: AnimatedReveal {
        id: section

        property Component details: null
        readonly property ScrollIntoView sight: ScrollIntoView {
            item: section
            isShown: section.shown
            interval: section.duration + 50
        }

        body: Component {
            Item {
                implicitHeight: 16 + view.implicitHeight

                LazyView {
                    id: view

                    y: 16
                    width: root.isNarrow ? parent.width : Math.min(210, parent.width)
                    view: section.details
                }
            }
        }
        Layout.alignment: Qt.AlignTop
        Layout.fillWidth: true
        Layout.preferredWidth: 1
    }

    component Line: FadingDivider {
        visible: root.isNarrow
        Layout.fillWidth: true
    }

    columns: isNarrow ? 1 : 3
    columnSpacing: 8
    rowSpacing: 24

    Section {
        header: FilterOptionGroup {
            label: qsTr("Show conversations:")
            allText: qsTr("all")
            selectedText: qsTr("only unread")
            value: root.filter.onlyUnread
            onOptionChosen: value => root.cubit.setOnlyUnreadOption(value)
        }
    }

    Line {}

    Section {
        header: FilterOptionGroup {
            label: qsTr("Show conversations with:")
            allText: qsTr("all", "with all people")
            selectedText: qsTr("with selected contact")
            value: root.filter.withContact
            onOptionChosen: value => root.cubit.setWithContactOption(value)
        }
        shown: root.filter.withContact
        details: root.contactChoice
    }

    Line {}

    Section {
        header: FilterOptionGroup {
            label: qsTr("Timespan:")
            allText: qsTr("last 90 days")
            selectedText: qsTr("select timespan")
            value: root.filter.selectTimespan
            onOptionChosen: value => root.cubit.setSelectTimespanOption(value)
        }
        shown: root.filter.selectTimespan
        details: ColumnLayout {
            spacing: 16

            DateInputField {
                label: qsTr("From")
                day: root.filter.fromText
                onDateChosen: day => root.cubit.setFromDateText(day)
            }
            DateInputField {
                label: qsTr("To")
                day: root.filter.toText
                onDateChosen: day => root.cubit.setToDateText(day)
            }
        }
    }
}
