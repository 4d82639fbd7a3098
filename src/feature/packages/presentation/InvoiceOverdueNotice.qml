import QtQuick

import Orvo.Packages

// For pages that know nothing else of the company's package. Takes no room while that is paid.
Item {
    id: root

    property InvoiceOverdueCubit cubit: InvoiceOverdueCubit {}

    implicitHeight: box.visible ? box.implicitHeight : 0

    InvoiceOverdueBox {
        id: box

        width: parent.width
        overview: root.cubit.state
    }
}
