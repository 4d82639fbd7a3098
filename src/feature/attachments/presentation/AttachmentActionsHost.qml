import QtQuick

import Orvo.Attachments

// What can be done with an attachment, shown over its tile.
Item {
    required property peek attachment
    required property var interlocutor // whose chat it is in
    property bool isOwn: false // sent by the user
}
