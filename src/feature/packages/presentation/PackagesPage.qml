pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Packages
import Orvo.Ui

// The company's package. Only administrators may see it; other users are sent to the conversations.
PageScaffold {
    id: root

    property PackagesCubit cubit: PackagesCubit {
        onPurchaseStarted: AppNavigator.pushRequested("paymentStatusObserverDialog", undefined)
    }
    readonly property packagesPageState state: cubit.state
    readonly property bool isForbidden: state.isForbidden

    function leave() {
        if (isForbidden)
            AppNavigator.goRequested("/conversations", undefined);
    }

    onIsForbiddenChanged: Qt.callLater(leave)

    flickable: packages.item as Flickable

    header: ContentBox {
        padding: 24
        bottomPadding: 0

        RowLayout {
            spacing: 16

            SvgIcon {
                icon: IconAssets.subscriptions
            }

            AppText {
                style: AppTextStyles.bold20
                text: qsTr("Current Package")
                Accessible.role: Accessible.Heading
                Layout.fillWidth: true
                Layout.minimumHeight: failure.implicitHeight // so that nothing moves when `failure` appears
            }

            // In the header, so that it is visible even if the page is scrolled.
            SnackbarView {
                id: failure

                visible: root.state.hasPurchaseFailed
                message.text: qsTr("Something went wrong, try again.")
                message.kind: QVSnackbarMessageType.Error
                message.icon: IconAssets.error
            }
        }
    }

    FocusScope {
        focus: true

        UnsavedChanges {
            present: root.state.hasChanges
        }

        LoadingView {
            progress: root.state.progress
            retry: () => root.cubit.retry()
            anchors.centerIn: parent
            width: Math.min(implicitWidth, parent.width - 48)
        }

        LazyView {
            id: packages

            anchors.fill: parent
            active: root.state.progress.isLoaded
            view: PackagesView {
                cubit: root.cubit
            }
        }
    }
}
