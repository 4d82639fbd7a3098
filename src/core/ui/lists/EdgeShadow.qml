import QtQuick

import Orvo.Ui

// A bar that casts a shadow on the content scrolled under it.
AnimatedEdgeShadow {
    enum Direction { Down, Up }

    property int direction: EdgeShadow.Down

    shadow: direction === EdgeShadow.Down ? AppTheme.raisedShadow : AppTheme.raisedShadowUp
}
