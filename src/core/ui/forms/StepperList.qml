pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Ui

// The steps of a process, one below the other: completed, current and pending steps.
Column {
    id: root

    required property var labels
    required property int currentStep // from 1

    Repeater {
        model: root.labels

        Column {
            id: step

            required property int index
            required property string modelData

            width: root.width

            Item {
                width: 40
                height: step.index > 0 ? 32 : 0

                Rectangle {
                    anchors.horizontalCenter: parent.horizontalCenter
                    width: 1
                    height: parent.height
                    color: FormColors.pendingStep
                }
            }

            StepperStep {
                width: parent.width
                number: step.index + 1
                isCompleted: number < root.currentStep
                isActive: number === root.currentStep
                label: step.modelData
            }
        }
    }
}
