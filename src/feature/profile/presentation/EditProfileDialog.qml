pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Profile
import Orvo.Ui

// The form in which the user changes the own entry in the public directory.
ContentBox {
    id: root

    property EditProfileCubit cubit: EditProfileCubit {}
    readonly property bool isSaved: cubit.state.status === DialogActionStatus.Successful

    implicitWidth: Math.min(906, Window.width - 64)
    implicitHeight: Math.min(area.contentHeight, Math.round(Window.height * 0.8))

    Accessible.role: Accessible.Dialog
    Accessible.name: title.text

    onIsSavedChanged: AppNavigator.closeRequested(root)

    background: Rectangle {
        radius: 24
        color: AppTheme.white
    }

    ScrollArea {
        id: area

        padding: 32

        content: ColumnLayout {
            spacing: 24

            RowLayout {
                AppText {
                    id: title

                    style: AppTextStyles.bold26
                    text: qsTr("Edit profile")
                    Layout.fillWidth: true
                }

                TapTargetIconButton {
                    icon: IconAssets.close_big
                    text: qsTr("Close")
                    action: () => AppNavigator.closeRequested(root)
                }
            }

            PageLoader {
                visible: !root.cubit.state.isLoaded && !root.cubit.state.hasFailed
                Layout.alignment: Qt.AlignHCenter
                Layout.margins: 48
            }

            ErrorView {
                visible: root.cubit.state.hasFailed
                loading: root.cubit.state.isRetrying
                refresh: () => root.cubit.retryLoad()
                Layout.fillWidth: true
                Layout.margins: 48
            }

            LazyView {
                active: root.cubit.state.isLoaded
                visible: active
                focus: true
                Layout.fillWidth: true
                view: EditProfileForm {
                    focus: true
                    Component.onCompleted: nextItemInFocusChain().forceActiveFocus(Qt.OtherFocusReason)
                    cubit: root.cubit
                    onCancelled: AppNavigator.closeRequested(root)
                }
            }
        }
    }
}
