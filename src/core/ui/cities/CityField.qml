import QtQuick

import Orvo.Ui

// A field for a city, which offers those whose names begin with what was typed.
AutocompleteField {
    id: root

    // From how many letters on, and after which pause in milliseconds, cities are looked for.
    property int minimumLength: 3
    property int pause: 300
    property CitySelectionCubit cubit: CitySelectionCubit {
        minimumLength: root.minimumLength
        pause: root.pause
    }

    signal cityChosen(citySuggestion city)

    label: qsTr("City")
    options: cubit.state.texts
    onEdited: text => cubit.changeText(text)
    onOptionSelected: index => cityChosen(cubit.state.suggestions[index])
}
