pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T

import Orvo.Calls
import Orvo.Ui

// Selects the devices of the call. A choice closes the panel.
DialogPopup {
    id: root

    required property CallControlsCubit cubit

    parent: T.Overlay.overlay
    isSheet: true

    contentItem: LazyView {
        active: root.visible
        view: SheetBox {
            horizontalPadding: 12
            closeAction: () => root.close()

            Accessible.name: title.text

            ColumnLayout {
                spacing: 8

                RowLayout {
                    AppText {
                        id: title

                        text: qsTr("Settings")
                        style: AppTextStyles.bold18
                        Layout.fillWidth: true
                        Layout.leftMargin: 12
                    }

                    TapTargetIconButton {
                        focus: true
                        icon: IconAssets.close_medium
                        text: qsTr("Close")
                        action: () => root.close()
                    }
                }

                ScrollArea {
                    barStyle: AppTheme.smallScrollbar
                    Layout.fillWidth: true
                    Layout.fillHeight: true

                    content: ColumnLayout {
                        spacing: 0

                        DeviceMenuSection {
                            title: qsTr("Camera")
                            kind: 0
                            cubit: root.cubit
                            onDeviceChosen: root.close()
                        }
                        FadingDivider {
                            Layout.fillWidth: true
                        }
                        DeviceMenuSection {
                            title: qsTr("Microphone")
                            kind: 1
                            cubit: root.cubit
                            onDeviceChosen: root.close()
                        }
                        FadingDivider {
                            Layout.fillWidth: true
                        }
                        DeviceMenuSection {
                            title: qsTr("Speaker")
                            kind: 2
                            cubit: root.cubit
                            onDeviceChosen: root.close()
                        }
                    }
                }
            }
        }
    }
}
