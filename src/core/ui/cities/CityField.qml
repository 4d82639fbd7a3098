import QtQuick

import Orvo.Ui

// A text field for a city. It suggests cities whose names begin with the typed text.
AutocompleteField {
    id: root

    property int minLength: 3 // characters; shorter texts aren't searched for
    property int pause: 300 // milliseconds between the last edit and the search
    property CitySelectionCubit cubit: CitySelectionCubit {
        minLength: root.minLength
        pause: root.pause
    }

    signal cityChosen(citySuggestion city)

    label: qsTr("City")
    options: cubit.state.texts
    onEdited: text => cubit.changeText(text)
    onOptionSelected: index => cityChosen(cubit.state.suggestions[index])
}
