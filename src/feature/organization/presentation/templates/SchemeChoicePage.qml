pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Organization
import Orvo.Ui

// Lets a new company choose its first scheme.
PageScaffold {
    id: root

    property SchemeChoicePageCubit cubit: SchemeChoicePageCubit {
        onChosen: AppNavigator.goRequested("/scheme-choice-success", undefined)
    }
    readonly property schemeChoiceState choice: cubit.state

    header: PublicPageHeader {}

    ScrollArea {
        focus: true

        content: MaxWidthCenter {
            ColumnLayout {
                spacing: 32

                AppText {
                    style: AppTextStyles.bold26
                    text: qsTr("Choose an organization scheme and add users!")
                    wrapMode: Text.Wrap
                    Accessible.role: Accessible.Heading
                    Layout.fillWidth: true
                    Layout.margins: 32
                    Layout.bottomMargin: 0
                }

                AppText {
                    style: AppTextStyles.regular16
                    text: qsTr("Does your organization have a specific organizational scheme?\nChoose one of the example schemes below, which you can easily modify, and add Users according to your organization's scheme.\nIf you don't need a scheme to start, skip this step to proceed directly to adding Users in the form of a simple contact list.")
                    wrapMode: Text.Wrap
                    Layout.fillWidth: true
                    Layout.leftMargin: 32
                    Layout.rightMargin: 32
                }

                LoadingView {
                    progress: root.choice.progress
                    retry: () => root.cubit.retry()
                    Layout.fillWidth: true
                    Layout.margins: 64
                }

                Item {
                    id: grid

                    implicitHeight: cards.height
                    Layout.fillWidth: true
                    Layout.leftMargin: 32
                    Layout.rightMargin: 32

                    Grid {
                        id: cards

                        columns: 3
                        spacing: 32

                        Repeater {
                            model: root.choice.templates

                            TemplateCard {
                                required property var modelData
                                required property int index

                                width: (grid.width - 2 * cards.spacing) / 3
                                item: modelData
                                firstHue: index % 9
                                hueCount: index === 0 ? 4 : 1
                                selectedId: root.choice.selectedTemplateId
                                action: id => root.cubit.selectTemplate(id)
                            }
                        }
                    }
                }

                InlineErrorMessage {
                    visible: root.choice.isRefused
                    text: qsTr("Something went wrong, try again.")
                    Layout.alignment: Qt.AlignHCenter
                }

                RowLayout {
                    spacing: 32
                    Layout.alignment: Qt.AlignHCenter
                    Layout.bottomMargin: 48

                    SecondaryButton {
                        text: qsTr("Skip")
                        action: () => root.cubit.skip()
                        Layout.preferredWidth: 240
                    }

                    PrimaryButton {
                        text: qsTr("Next")
                        loading: root.choice.isSending
                        action: root.choice.selectedTemplateId === undefined ? null : () => root.cubit.next()
                        Layout.preferredWidth: 240
                    }
                }
            }
        }
    }
}
