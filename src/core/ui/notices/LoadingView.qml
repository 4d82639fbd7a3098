import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// Shown while a view loads its content: a spinner or, after a failure, a link to try again.
ColumnLayout {
    id: root

    required property loadProgress progress
    required property var retry

    visible: !progress.isLoaded
    // The new content may contain the first control that can have the focus.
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
