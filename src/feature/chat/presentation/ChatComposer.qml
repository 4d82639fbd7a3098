import QtQuick

// Where new texts are written.
FocusScope {
    required property var interlocutor
}
