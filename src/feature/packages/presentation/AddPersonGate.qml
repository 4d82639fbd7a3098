import QtQuick

import Orvo.Packages
import Orvo.Ui

// The way to the dialog that adds a person. Only a company with a free account gets there; others
// are told why not.
Item {
    id: root

    property AddPersonGateCubit cubit: AddPersonGateCubit {
        onAccountFound: AppNavigator.pushRequested("addUserDialog", {
            groupId: root.groupId
        })
        onRefused: message => AppNavigator.pushRequested("accountLimitReachedErrorDialog", { message })
    }
    property var groupId // that the person will stand in
    readonly property var awaitedGroup: cubit.state ? groupId : undefined

    function requestAddPerson(id: var) {
        if (cubit.state)
            return;
        groupId = id;
        cubit.check();
    }

    visible: false
}
