import QtQuick

import Orvo.Ui

// One digit of a code.
Rectangle {
    id: root

    required property string digit
    required property bool isCurrent
    required property bool isSelected
    required property bool hasError

    width: 40
    height: 68
    radius: 8
    color: {
        if (!enabled)
            return AppTheme.lightBackground;
        if (isSelected)
            return AppTheme.selectedText;
        return hasError || isCurrent ? AppTheme.white : AppTheme.greyBackground;
    }
    border.width: enabled && (hasError || isCurrent) ? 1 : 0
    border.color: hasError ? AppTheme.red : AppTheme.brandYellow

    onDigitChanged: {
        if (digit !== "")
            appearing.restart();
    }

    AppText {
        id: label

        anchors.centerIn: parent
        text: root.digit
        style: AppTextStyles.regular16
        color: root.enabled ? AppTheme.textDark : FormColors.disabledIcon
        Accessible.ignored: true
    }

    // The cursor: in the middle of an empty cell, or after the last digit.
    Rectangle {
        anchors.centerIn: parent
        anchors.horizontalCenterOffset: root.digit === "" ? 0 : 8
        visible: root.isCurrent && !root.isSelected
        width: 1
        height: 16
        color: AppTheme.textDark
    }

    NumberAnimation {
        id: appearing

        target: label
        property: "scale"
        from: 0
        to: 1
        duration: 180
        easing.type: Easing.BezierSpline
        easing.bezierCurve: [0.42, 0, 1, 1, 1, 1]
    }
}
