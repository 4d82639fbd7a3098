import QtQuick

// A header with a body that expands below it. The body exists only while a part of it is visible.
Item {
    id: root

    default property alias header: headerBox.content
    property Component body: null
    property bool shown: false

    property int duration: 300
    property var sizeCurve: standardCurve
    property var fadeCurve: standardCurve
    property int hidingDuration: duration
    property var hidingSizeCurve: sizeCurve
    property var hidingFadeCurve: fadeCurve

    // In the format of `easing.bezierCurve`.
    readonly property var standardCurve: [0.785, 0.135, 0.15, 0.86, 1, 1]

    implicitWidth: Math.max(headerBox.implicitWidth, bodyView.implicitWidth)
    implicitHeight: headerBox.height + clipped.height

    ContentBox {
        id: headerBox

        width: parent.width
    }

    Item {
        id: clipped

        property real openness: root.shown ? 1 : 0

        anchors.top: headerBox.bottom
        width: parent.width
        height: bodyView.height * openness
        clip: openness < 1
        visible: bodyView.active

        Behavior on openness {
            id: sizing

            NumberAnimation {
                duration: sizing.targetValue === 1 ? root.duration : root.hidingDuration
                easing.type: Easing.BezierSpline
                easing.bezierCurve: sizing.targetValue === 1 ? root.sizeCurve : root.hidingSizeCurve
            }
        }

        LazyView {
            id: bodyView

            width: parent.width
            opacity: root.shown ? 1 : 0
            active: root.shown || clipped.openness > 0
            view: root.body

            Behavior on opacity {
                id: fading

                NumberAnimation {
                    duration: fading.targetValue === 1 ? root.duration : root.hidingDuration
                    easing.type: Easing.BezierSpline
                    easing.bezierCurve: fading.targetValue === 1 ? root.fadeCurve : root.hidingFadeCurve
                }
            }
        }
    }
}
