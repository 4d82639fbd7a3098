pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Gallery
import Orvo.Ui

// Shows a picture next to its compressed version. The texts aren't translated.
FocusScope {
    id: root

    property CompressionTestCubit cubit: CompressionTestCubit {}
    readonly property compressionTestState shown: cubit.state
    readonly property bool hasResult: shown.converted.toString() !== ""

    component Result: ColumnLayout {
        id: result

        required property string label
        required property real size
        required property url picture

        spacing: 16

        AppText {
            style: AppTextStyles.regular14
            text: result.label + (result.size / 1024 / 1024).toFixed(2) + " MB"
        }

        Image {
            source: result.picture
            sourceSize: Qt.size(1200, 1200)
            asynchronous: true
            fillMode: Image.PreserveAspectCrop
            clip: true
            Layout.fillWidth: true
            Layout.fillHeight: true
        }
    }

    RowLayout {
        anchors.fill: parent
        anchors.margins: 24
        visible: root.hasResult && !root.shown.isBusy
        spacing: 16

        Result {
            label: "Original size: "
            size: root.shown.originalSize
            picture: root.shown.original
        }

        Result {
            label: "Compressed size: "
            size: root.shown.convertedSize
            picture: root.shown.converted
        }
    }

    AppText {
        anchors.centerIn: parent
        width: parent.width - 48
        visible: !root.hasResult && !root.shown.isBusy
        text: root.shown.error ? "Caught an error, provided image file is not valid/supported: " + root.shown.error : "No image selected"
        horizontalAlignment: Text.AlignHCenter
        wrapMode: Text.Wrap
    }

    PageLoader {
        anchors.centerIn: parent
        visible: root.shown.isBusy
    }

    TapTargetIconButton {
        anchors.right: parent.right
        anchors.bottom: parent.bottom
        anchors.margins: 24
        focus: true
        icon: IconAssets.photo_or_video
        text: "Choose picture"
        enabled: !root.shown.isBusy
        action: () => root.cubit.pickPicture()
    }
}
