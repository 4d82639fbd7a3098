import QtQuick

import Orvo.Organization

SchemeBoard {
    width: 1000
    height: 600
}
