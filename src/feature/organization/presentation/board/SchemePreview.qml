pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Organization
import Orvo.Ui

// Shows a whole scheme in a small space, without texts.
Item {
    id: root

    required property organizationScheme scheme
    property int firstHue: 0
    property int hueCount: 9

    property SchemeBoardCubit cubit: SchemeBoardCubit {}
    readonly property size boardSize: cubit.state.size

    component Bar: Rectangle {
        required property schemeTile item
        required property bool isUsed

        x: item.place.x
        y: item.place.y
        width: item.place.width
        height: item.place.height
        visible: isUsed
        radius: 2
    }

    implicitHeight: 160
    Accessible.ignored: true
    Component.onCompleted: {
        cubit.show(scheme, SchemeViewType.PreviewMinimized, firstHue, hueCount);
        cubit.setVisibleArea(Qt.rect(0, 0, boardSize.width, boardSize.height));
    }

    Item {
        anchors.centerIn: parent
        width: root.boardSize.width
        height: root.boardSize.height
        scale: Math.min(1, root.width / width, root.height / height)

        Repeater {
            model: root.cubit.groups

            Bar {
                color: item.color
            }
        }

        Repeater {
            model: root.cubit.people

            Bar {
                color: AppTheme.greyBackground
            }
        }

        Repeater {
            model: root.cubit.endings

            Bar {
                id: ending

                color: "transparent"

                Rectangle {
                    anchors.centerIn: parent
                    width: 4
                    height: 4
                    radius: 2
                    color: ending.item.color
                }
            }
        }
    }
}
