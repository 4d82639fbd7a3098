import QtQuick

import Orvo.Packages
import Orvo.Ui

// Opens the dialog that adds a person, if the company has an unused account. Otherwise opens a
// dialog with the reason.
Item {
    id: root

    property AddPersonGateCubit cubit: AddPersonGateCubit {
        onAccountFound: AppNavigator.pushRequested("addUserDialog", {
            groupId: root.groupId
        })
        onRefused: message => AppNavigator.pushRequested("accountLimitReachedErrorDialog", { message })
    }
    property var groupId // the group to which the person is added
    readonly property var awaitedGroup: cubit.state ? groupId : undefined

    function requestAddPerson(id: var) {
        if (cubit.state)
            return;
        groupId = id;
        cubit.check();
    }

    visible: false
}
