import QtQuick

import Orvo.Packages
import Orvo.Ui

// The way to the dialog that adds a person. Only a company with a free account gets there; others
// are told why not.
Item {
    id: root

    property AddPersonGateCubit cubit: AddPersonGateCubit {
        onAccountFound: AppNavigator.pushRequested("addUserDialog", root.group)
        onRefused: message => AppNavigator.pushRequested("accountLimitReachedErrorDialog", { message })
    }
    property var group: ({}) // that the person will stand in

    function requestAddPerson(groupId: var, groupName: string, groupPath: string) {
        if (cubit.state)
            return;
        group = { groupId, groupPath };
        cubit.check();
    }

    visible: false
}
