pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Profile
import Orvo.Ui

// Loads the user's entry in the public directory and shows the form for it. After the entry was
// saved, the dialog or page that contains this view closes.
ColumnLayout {
    id: root

    required property EditProfileCubit cubit
    readonly property bool isSaved: cubit.state.status === DialogActionStatus.Successful

    onIsSavedChanged: AppNavigator.closeRequested(root)

    UnsavedChanges {
        present: root.cubit.state.hasChanges
    }

    LoadingView {
        progress: root.cubit.state.progress
        retry: () => root.cubit.retryLoad()
        Layout.fillWidth: true
        Layout.margins: 48
    }

    LazyView {
        active: root.cubit.state.progress.isLoaded
        visible: active
        focus: true
        Layout.fillWidth: true
        view: EditProfileForm {
            focus: true
            cubit: root.cubit
            Component.onCompleted: {
                if (!AppTheme.isMobilePlatform) // there the on-screen keyboard would cover half of the form
                    nextItemInFocusChain().forceActiveFocus(Qt.OtherFocusReason);
            }
        }
    }
}
