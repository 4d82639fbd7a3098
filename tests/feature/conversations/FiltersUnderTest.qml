import QtQuick

import Orvo.Conversations

Item {
    width: 900
    height: 720

    ConversationFiltersPanel {
        width: parent.width
        cubit: ConversationFilterPanelCubit {}
    }
}
