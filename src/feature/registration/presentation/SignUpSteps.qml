pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Registration
import Orvo.Ui

// The steps, side by side. Only the current one is visible; the next one pushes it out to the left.
FocusScope {
    id: root

    required property CompanySignUpFlowCubit flow
    property real rightMargin: 0 // for the steps' content; the scroll bar stays at the edge
    readonly property int step: flow.state.step
    property real position: step

    clip: position !== step

    Behavior on position {
        NumberAnimation {
            duration: 500
            easing.type: Easing.InOutCubic
        }
    }

    Repeater {
        model: ["CreateAccountStep.qml", "ConfirmPhoneStep.qml", "ConfirmEmailStep.qml"]

        ScrollArea {
            id: area

            required property int index
            required property string modelData
            readonly property real distance: index + 1 - root.position

            x: distance * root.width
            width: root.width
            height: root.height
            visible: Math.abs(distance) < 1
            enabled: index + 1 === root.step
            padding: 48

            content: ContentBox {
                rightPadding: root.rightMargin - area.padding

                Loader {
                    active: area.visible
                    focus: area.enabled
                    onLoaded: area.contentY = 0 // the focus had scrolled the area before its layout was ready
                    Component.onCompleted: setSource(area.modelData, { flow: root.flow })
                }
            }
        }
    }
}
