import QtQuick

import Orvo.Ui

// A page with a bar above its content. The bar casts a shadow while the content is scrolled.
Item {
    id: root

    enum HeaderShadowMode { AlwaysShadow, Shadow, ShadowAndDivider }

    property int mode: PageHeader.Shadow
    property alias header: bar.content
    property alias headerColor: bar.backgroundColor
    default property alias content: body.content

    // The view that scrolls under the header: the content itself, or a list inside it.
    property Flickable flickable: content as Flickable
    readonly property bool scrolled: mode === PageHeader.AlwaysShadow
        || (flickable !== null && flickable.contentY > flickable.originY)

    implicitWidth: Math.max(bar.implicitWidth, body.implicitWidth)
    implicitHeight: body.y + body.implicitHeight

    EdgeShadow {
        id: bar

        width: parent.width
        z: 1
        active: root.scrolled
    }

    FadingDivider {
        id: divider

        anchors.top: bar.bottom
        width: parent.width
        height: root.mode === PageHeader.ShadowAndDivider ? implicitHeight : 0
        shown: !root.scrolled
    }

    ContentBox {
        id: body

        anchors.top: divider.bottom
        anchors.bottom: parent.bottom
        width: parent.width
    }
}
