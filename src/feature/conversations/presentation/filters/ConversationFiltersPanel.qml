pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Conversations
import Orvo.Ui

// Sets what narrows the conversation list.
Item {
    id: root

    required property ConversationFilterPanelCubit cubit
    property bool isSearching: false

    readonly property conversationFilterPanelState filter: cubit.state

    signal closeRequested(int focusReason) // of the button that was pressed

    implicitHeight: 16 + box.implicitHeight

    // A group of options whose body is there while the second one is chosen.
    component Section: AnimatedReveal {
        Layout.alignment: Qt.AlignTop
        Layout.fillWidth: true
        Layout.preferredWidth: 1
    }

    ContentBox {
        id: box

        y: 16
        width: parent.width
        padding: 16

        background: Rectangle {
            radius: 12
            color: AppTheme.white
            border.color: FormColors.cardBorder
        }

        ColumnLayout {
            spacing: 32

            RowLayout {
                AnimatedLinkText {
                    text: qsTr("Remove filters")
                    action: () => {
                        root.cubit.clearConversationFilters();
                        root.closeRequested(focusReason);
                    }
                }

                Item {
                    Layout.fillWidth: true
                }

                PrimaryButton {
                    small: true
                    text: qsTr("Filter")
                    loading: root.isSearching
                    action: () => {
                        root.cubit.applyConversationFilter();
                        root.closeRequested(focusReason);
                    }
                    Layout.preferredWidth: 200
                }
            }

            RowLayout {
                spacing: 8

                Section {
                    FilterOptionGroup {
                        label: qsTr("Show conversations:")
                        allText: qsTr("all")
                        selectedText: qsTr("only unread")
                        value: root.filter.onlyUnread
                        onOptionChosen: value => root.cubit.setOnlyUnreadOption(value)
                    }
                }

                Section {
                    shown: root.filter.withContact
                    body: Item {
                        implicitHeight: 16 + picker.implicitHeight

                        ContactFilterPicker {
                            id: picker

                            y: 16
                            width: Math.min(210, parent.width)
                            contactName: root.filter.contactName
                            onContactChosen: contact => root.cubit.chooseFilterContact(contact)
                            onContactMeant: contact => root.cubit.proposeFilterContact(contact)
                            onContactDropped: root.cubit.clearFilterContact()
                        }
                    }

                    FilterOptionGroup {
                        label: qsTr("Show conversations with:")
                        allText: qsTr("all", "with all people")
                        selectedText: qsTr("with selected contact")
                        value: root.filter.withContact
                        onOptionChosen: value => root.cubit.setWithContactOption(value)
                    }
                }

                Section {
                    shown: root.filter.selectTimespan
                    body: Item {
                        implicitHeight: 16 + days.implicitHeight

                        ColumnLayout {
                            id: days

                            y: 16
                            width: Math.min(210, parent.width)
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

                    FilterOptionGroup {
                        label: qsTr("Timespan:")
                        allText: qsTr("last 90 days")
                        selectedText: qsTr("select timespan")
                        value: root.filter.selectTimespan
                        onOptionChosen: value => root.cubit.setSelectTimespanOption(value)
                    }
                }
            }
        }
    }
}
