import QtQuick

import Orvo.Router
import Orvo.Shell

// Opens the pages of links from outside the program.
Item {
    property DeepLinkCubit cubit: DeepLinkCubit {
        onEffect: action => AppRouter.openLink(action.path) // qmllint disable
    }

    Component.onCompleted: cubit.start()
}
