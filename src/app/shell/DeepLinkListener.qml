import QtQuick

import Orvo.Router
import Orvo.Shell

// Opens the page of a link that was opened outside the program.
Item {
    property DeepLinkCubit cubit: DeepLinkCubit {
        onEffect: action => AppRouter.openLink(action.path) // qmllint disable
    }

    Component.onCompleted: cubit.start()
}
