pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Profile
import Orvo.Ui

// The page on which the user searches for their city, on a phone. A city that isn't found can be
// used as it was typed.
ScrolledPage {
    id: root

    required property string city
    required property var choose // called with the chosen city

    property CitySelectionCubit cubit: CitySelectionCubit {}
    readonly property bool canFinish: city.length >= 3

    function search(text: string) {
        city = text;
        cubit.changeText(text);
    }

    function finish() {
        choose(city);
        AppNavigator.closeRequested(root);
    }

    title: qsTr("Choose city")
    spacing: 12
    Component.onCompleted: cubit.changeText(city)

    LabeledTextField {
        id: field

        focus: true
        label: qsTr("City")
        text: root.city
        suffixIcon: root.city !== "" ? IconAssets.close_mini : ""
        suffixName: qsTr("Clear")
        suffixAction: () => root.search("")
        onEdited: text => root.search(text)
        onSubmitted: {
            if (root.canFinish)
                root.finish();
        }
        Layout.fillWidth: true
    }

    Column {
        id: cities

        Layout.fillWidth: true

        Repeater {
            model: root.cubit.state.suggestions

            OptionsEntry {
                required property citySuggestion modelData

                width: cities.width
                verticalPadding: 16
                text: [modelData.label, modelData.province, modelData.countryCode].join(", ")
                action: () => root.city = modelData.label

                FadingDivider {
                    anchors.bottom: parent.bottom
                    width: parent.width
                }
            }
        }
    }

    ending: PrimaryButton {
        text: qsTr("Choose city")
        action: root.canFinish ? () => root.finish() : null
    }
}
