pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Conversations
import Orvo.Ui

// The filter of the conversation list.
Item {
    id: root

    required property ConversationFilterPanelCubit cubit
    property bool isSearching: false

    signal closeRequested(int focusReason) // of the button that was pressed

    implicitHeight: 16 + box.implicitHeight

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

            ConversationFilterForm {
                cubit: root.cubit
                contactChoice: ContactFilterPicker {
                    contactName: root.cubit.state.contactName
                    onContactChosen: contact => root.cubit.chooseFilterContact(contact)
                    onContactSuggested: contact => root.cubit.proposeFilterContact(contact)
                    onContactCleared: root.cubit.clearFilterContact()
                }
                Layout.fillWidth: true
            }
        }
    }
}
