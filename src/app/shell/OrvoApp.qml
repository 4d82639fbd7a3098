import QtQuick

import Orvo.Shell

// The program's window. Its first picture is the logo alone, so that it comes early.
Window {
    id: root

    property AppWindowCubit cubit: AppWindowCubit {}

    // Their files are read elsewhere, for the sign-in goes on here.
    readonly property Component pageFiles: Qt.createComponent("AppPages.qml", Component.Asynchronous, root)
    property bool isLogoSeen: false
    readonly property bool isPhone: cubit.isMobilePlatform // which gives it the size of its screen
    readonly property size room: cubit.screenRoom()
    readonly property bool hasRoom: isPhone || (room.width >= 1280 && room.height >= 720)

    visible: true
    visibility: hasRoom ? Window.Windowed : Window.Maximized
    width: isPhone ? 360 : Math.min(1280, room.width)
    height: isPhone ? 720 : Math.min(720, room.height)
    minimumWidth: cubit.minimumSize.width
    minimumHeight: cubit.minimumSize.height
    title: cubit.title
    color: palette.window
    Component.onCompleted: cubit.start(root)

    Image {
        anchors.centerIn: parent
        visible: pages.status !== Loader.Ready
        source: "image://icon/0/assets/images/svg/orvo_logo.svg" // which needs no picture formats
        sourceSize: Qt.size(64, 64)
    }

    Loader {
        id: pages

        anchors.fill: parent
        active: root.isLogoSeen && root.pageFiles.status !== Component.Loading
        Component.onCompleted: setSource("AppPages.qml", { isTest: root.cubit.isTest })
    }

    Connections {
        target: root
        enabled: !root.isLogoSeen

        function onFrameSwapped() {
            Qt.callLater(() => root.isLogoSeen = true);
        }
    }

    // A window that starts out of sight has no picture.
    Timer {
        running: true
        interval: 500
        onTriggered: root.isLogoSeen = true
    }
}
