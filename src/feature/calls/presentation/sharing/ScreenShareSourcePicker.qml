pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Calls
import Orvo.Ui

// Lets the user choose a window or a screen to share in the call.
TitledDialog {
    id: root

    property ScreenShareSourceCubit cubit: ScreenShareSourceCubit {}
    readonly property screenShareSourceState source: cubit.state
    readonly property bool isDone: source.isDone

    implicitWidth: Math.min(669, Window.width - 32)
    padding: 32
    spacing: 12
    title: qsTr("Select what you want to share")
    titleDetail: source.isLoaded ? "(" + grid.count + ")" : ""
    onIsDoneChanged: {
        if (isDone)
            AppNavigator.closeRequested(root);
    }

    RowLayout {
        spacing: 12
        Layout.topMargin: 20

        ScreenShareSourceTab {
            text: qsTr("Window")
            selected: root.source.isLoaded && !root.source.showsScreens
            action: selected || root.source.tabSwitchAllowed ? () => root.cubit.loadScreenShareSources() : null
        }

        ScreenShareSourceTab {
            text: qsTr("Screen")
            selected: root.source.showsScreens
            action: selected || root.source.tabSwitchAllowed ? () => root.cubit.showScreenSources() : null
        }
    }

    Rectangle {
        radius: 12
        color: AppTheme.lightBackground
        Layout.fillWidth: true
        Layout.preferredHeight: Math.min(344, root.Window.height * 0.8 - 300)

        GridView {
            id: grid

            readonly property real gap: 8

            anchors.fill: parent
            anchors.margins: gap
            anchors.rightMargin: 0
            anchors.bottomMargin: 0
            model: root.cubit.sources
            cellWidth: Math.floor(width / 3)
            cellHeight: (cellWidth - gap) / 1.2 + gap
            boundsBehavior: Flickable.StopAtBounds
            clip: true
            focus: true
            activeFocusOnTab: true

            // Arrow keys also select the tile, so that the focused one is always the selected one.
            Keys.onPressed: event => {
                const moves = {
                    [Qt.Key_Left]: () => moveCurrentIndexLeft(),
                    [Qt.Key_Right]: () => moveCurrentIndexRight(),
                    [Qt.Key_Up]: () => moveCurrentIndexUp(),
                    [Qt.Key_Down]: () => moveCurrentIndexDown()
                };
                event.accepted = event.key in moves && currentItem !== null;
                if (!event.accepted)
                    return;
                if (root.source.chosen !== "")
                    moves[event.key]();
                (currentItem as ScreenShareSourceTile).click();
            }

            Accessible.role: Accessible.List
            Accessible.name: root.title

            delegate: ScreenShareSourceTile {
                required property int index

                width: grid.cellWidth - grid.gap
                height: grid.cellHeight - grid.gap
                chosen: item.id === root.source.chosen
                text: item.name || qsTr("Screen %1").arg(index + 1)
                action: () => {
                    grid.currentIndex = index;
                    root.cubit.chooseSource(item.id);
                }
            }
        }
    }

    InlineErrorMessage {
        visible: root.source.hasFailed
        text: qsTr("Something went wrong, try again.")
        Layout.fillWidth: true
    }

    RowLayout {
        spacing: 12

        SecondaryButton {
            text: qsTr("Cancel")
            action: () => AppNavigator.closeRequested(root)
            Layout.fillWidth: true
            Layout.preferredWidth: 1
        }

        PrimaryButton {
            text: qsTr("Share")
            loading: root.source.isStarting
            action: root.source.chosen === "" ? null : () => root.cubit.shareChosenSource()
            Layout.fillWidth: true
            Layout.preferredWidth: 1
        }
    }
}
