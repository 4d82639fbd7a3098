import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// In place of what a view loads: it is on its way, or can't be had and may be tried again.
ColumnLayout {
    id: root

    required property loadProgress progress
    required property var retry

    visible: !progress.isLoaded
    // What comes instead may be the first place for it.
    onProgressChanged: {
        if (!AppTheme.isMobilePlatform)
            FirstControl.takeFocus(parent);
    }

    PageLoader {
        visible: !root.progress.hasFailed
        Layout.fillWidth: true
    }

    ErrorView {
        visible: root.progress.hasFailed
        loading: root.progress.isRetrying
        refresh: root.retry
        Layout.fillWidth: true
    }
}
