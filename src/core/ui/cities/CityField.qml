import QtQuick

import Orvo.Ui

// A text field for a city. It suggests cities whose names begin with the typed text.
AutocompleteField {
    id: root

    // Cities are searched from this number of characters on, after a pause in milliseconds.
    property int minLength: 3
    property int pause: 300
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
