import QtQuick

import Orvo.Router
import Orvo.Shell

// Opens the pages that links name.
Item {
    property DeepLinkCubit cubit: DeepLinkCubit {
        onEffect: action => AppRouter.openLink(action.path) // qmllint disable
    }

    Component.onCompleted: cubit.start()
}
