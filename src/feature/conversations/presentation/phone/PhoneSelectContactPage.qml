pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Conversations
import Orvo.Ui

// The phone's page for choosing the filter's contact.
PageScaffold {
    id: root

    property string contactName // name of the filter's current contact; may be empty
    required property var choose

    property ConversationFilterCubit cubit: ConversationFilterCubit {}

    backgroundColor: AppTheme.white
    flickable: found
    header: PhonePageHeader {
        title: qsTr("Filter conversations")
    }
    Component.onCompleted: cubit.startContactFilterSearch(contactName)

    ColumnLayout {
        spacing: 12

        SearchField {
            focus: true
            hint: qsTr("Search contact")
            text: root.contactName
            onEdited: text => root.cubit.startContactFilterSearch(text)
            onCleared: root.cubit.resetContactFilterSearch()
            Layout.fillWidth: true
            Layout.leftMargin: 12
            Layout.rightMargin: 12
        }

        HoverableItemList {
            id: found

            rowHeight: 64
            model: root.cubit.state.contacts
            Layout.fillWidth: true
            Layout.fillHeight: true
            Layout.leftMargin: 12

            delegate: HoverableItem {
                id: row

                required property foundContact modelData

                list: found
                text: modelData.name
                action: () => {
                    root.choose(modelData.interlocutor);
                    AppNavigator.closeRequested(root);
                }

                contentItem: RowLayout {
                    spacing: 16

                    UserStatusIcon {
                        visible: !isConference
                        interlocutorId: row.modelData.interlocutor.id
                        isConference: row.modelData.interlocutor.isConference
                    }

                    ConferenceAvatarIcon {
                        visible: row.modelData.interlocutor.isConference
                        size: 24
                    }

                    AppText {
                        text: row.text
                        style: AppTheme.listItems.titleStyle
                        elide: Text.ElideRight
                        Accessible.ignored: true
                        Layout.fillWidth: true
                    }
                }
            }
        }
    }
}
