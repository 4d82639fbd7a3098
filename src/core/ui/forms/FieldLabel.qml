import QtQuick

import Orvo.Ui

// A field's label, followed by "(optional)" if the field may stay empty.
Item {
    id: root

    required property string text
    required property bool isRaised
    property bool optional: false

    // A narrow label would otherwise break within its words.
    readonly property bool isMarkBelow: optional && !isRaised && label.implicitWidth + 4 + mark.implicitWidth > width
    readonly property textStyle style: isRaised ? AppTheme.formFields.floatingLabelStyle : AppTheme.formFields.inputStyle.withLineHeightRatio(1)

    implicitHeight: label.implicitHeight + (isMarkBelow ? mark.implicitHeight : 0)

    AppText {
        id: label

        width: Math.min(implicitWidth, root.width - (root.optional && !root.isMarkBelow ? mark.width + 4 : 0))
        text: root.text
        style: root.style
        color: root.enabled ? AppTheme.darkGrey : FormColors.disabledText
        wrapMode: Text.Wrap
        maximumLineCount: 2
        elide: Text.ElideRight
        Accessible.ignored: true
    }

    AppText {
        id: mark

        x: root.isMarkBelow ? 0 : label.width + 4
        y: root.isMarkBelow ? label.height : label.baselineOffset - baselineOffset
        visible: root.optional
        text: qsTr("(optional)")
        style: root.isRaised ? root.style : AppTheme.formFields.optionalSuffixStyle
        color: root.enabled ? AppTheme.greyText : FormColors.disabledText
        Accessible.ignored: true
    }
}
