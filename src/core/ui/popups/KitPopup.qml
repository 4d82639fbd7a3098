import QtQuick
import QtQuick.Templates as T

// A popup that leaves it to its content to tell screen readers what it is.
T.Popup {
    onAboutToShow: contentItem.parent.Accessible.ignored = true
}
