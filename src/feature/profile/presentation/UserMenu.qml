import QtQuick

import Orvo.Profile
import Orvo.Ui

// The signed-in user's own menu.
Item {
    property UserMenuCubit cubit: UserMenuCubit {}
}
