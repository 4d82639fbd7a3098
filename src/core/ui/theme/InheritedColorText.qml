// A text in the colour of its surroundings, such as a button's label.
AppText {
    color: palette.windowText
}
