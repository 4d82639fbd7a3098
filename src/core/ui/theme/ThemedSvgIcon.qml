// An icon in the colour of the texts around it, such as a button's label.
SvgIcon {
    tint: palette.windowText
}
