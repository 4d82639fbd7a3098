pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Organization
import Orvo.Ui

// The company's groups and people on one board. Only for administrators.
Item {
    id: root

    // Views of the packages feature: a notice about overdue payments, and the check whether the
    // company can add a person.
    property url overdueNotice
    property url personGate

    property SchemeEditorPageCubit cubit: SchemeEditorPageCubit {
        onSchemeChanged: search.text = ""
    }
    readonly property schemeEditorState editor: cubit.state
    readonly property bool isNotAdmin: editor.isNotAdmin

    function leave() {
        if (isNotAdmin)
            AppNavigator.goRequested("/conversations", undefined);
    }

    onIsNotAdminChanged: Qt.callLater(leave)
    Component.onCompleted: Qt.callLater(leave)

    Loader {
        id: gate

        source: root.personGate
    }

    LoadingView {
        progress: root.editor.progress
        retry: () => root.cubit.retry()
        anchors.centerIn: parent
        width: Math.min(implicitWidth, parent.width - 48)
    }

    RoundedPanel {
        anchors.fill: parent
        anchors.margins: 12
        anchors.topMargin: 0
        visible: root.editor.progress.isLoaded
        padding: 24
        bottomPadding: 0

        ColumnLayout {
            spacing: 24

            RowLayout {
                spacing: 12

                SvgIcon {
                    icon: IconAssets.group
                }

                RowLayout {
                    spacing: 0

                    AppText {
                        style: AppTextStyles.bold18
                        text: root.editor.organizationName + " - " + qsTr("users")
                        maximumLineCount: 1
                        elide: Text.ElideRight
                        Accessible.role: Accessible.Heading
                        Layout.fillWidth: true
                        Layout.maximumWidth: Math.ceil(implicitWidth)
                    }

                    AppText {
                        style: AppTextStyles.regular16
                        leftPadding: 8
                        text: qsTr("%n user(s)", "", root.editor.scheme.peopleCount)
                    }

                    AppText {
                        visible: root.editor.isSearching
                        style: AppTextStyles.regular16
                        leftPadding: 24
                        text: qsTr("Search results: ") + root.editor.shown.peopleCount

                        Announcement {
                            text: (parent as AppText)?.text ?? ""
                        }
                    }
                }

                Item {
                    Layout.fillWidth: true
                }

                SearchField {
                    id: search

                    hint: qsTr("Search for a user")
                    onEdited: typed => {
                        text = typed;
                        root.cubit.setSearchText(typed);
                    }
                    onCleared: root.cubit.clearSearch()
                    Layout.preferredWidth: Math.min(340, root.width / 3) // leaves space for long texts beside it
                }
            }

            Loader {
                visible: implicitHeight > 0
                source: root.overdueNotice
                Layout.fillWidth: true
            }

            Item {
                Layout.fillWidth: true
                Layout.fillHeight: true
                Layout.bottomMargin: 40

                SchemeBoard {
                    anchors.fill: parent
                    scheme: root.editor.shown
                    viewType: root.editor.isSearching ? SchemeViewType.PreviewMaximized : SchemeViewType.EditableView
                    awaitedGroup: gate.item?.awaitedGroup // qmllint disable
                    onAddPersonRequested: group => gate.item.requestAddPerson(group.groupId) // qmllint disable
                }

                AppText {
                    anchors.centerIn: parent
                    visible: root.editor.isSearching && root.editor.shown.isEmpty
                    style: AppTextStyles.regular16
                    text: qsTr("User not found")

                    Announcement {
                        text: (parent as AppText)?.text ?? ""
                    }
                }
            }
        }
    }
}
