import QtQuick

import Orvo.Shell

// The program's window. Its first frame only shows the logo, so that it appears early.
Window {
    id: root

    property AppWindowCubit cubit: AppWindowCubit {}

    // Loads the views' files in another thread, because the sign-in continues in the main thread.
    readonly property Component pageFiles: Qt.createComponent("AppPages.qml", Component.Asynchronous, root)
    property bool isLogoShown: false
    readonly property bool isPhone: cubit.isMobilePlatform // the system sets the size of a phone's window
    readonly property size availableSize: cubit.availableScreenSize()
    readonly property bool fitsOnScreen: isPhone || (availableSize.width >= 1280 && availableSize.height >= 720)

    visible: true
    // GNOME maximises a window that hardly fits on the screen. If it already opened maximised, GNOME
    // would later restore it half off the screen.
    visibility: fitsOnScreen || Qt.platform.pluginName.startsWith("wayland") ? Window.Windowed : Window.Maximized
    width: isPhone ? 360 : Math.min(1280, availableSize.width)
    height: isPhone ? 720 : Math.min(720, availableSize.height)
    minimumWidth: cubit.minimumSize.width
    minimumHeight: cubit.minimumSize.height
    // With Qt's defaults, GNOME can limit the window to its minimum size when it is shown again.
    maximumWidth: 32767
    maximumHeight: 32767
    title: cubit.title
    color: palette.window
    Component.onCompleted: cubit.start(root)

    Image {
        anchors.centerIn: parent
        visible: pages.status !== Loader.Ready
        source: "image://icon/0/assets/images/svg/orvo_logo.svg" // needs no plugin for a picture format
        sourceSize: Qt.size(64, 64)
    }

    Loader {
        id: pages

        anchors.fill: parent
        active: root.isLogoShown && root.pageFiles.status !== Component.Loading
        Component.onCompleted: setSource("AppPages.qml", { isTest: root.cubit.isTest })
    }

    Connections {
        target: root
        enabled: !root.isLogoShown

        function onFrameSwapped() {
            Qt.callLater(() => root.isLogoShown = true);
        }
    }

    // Loads the pages even if the window isn't visible at the start and so swaps no frames.
    Timer {
        running: true
        interval: 500
        onTriggered: root.isLogoShown = true
    }
}
