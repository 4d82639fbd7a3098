import QtQuick

import Orvo.Packages

// Says that the company's invoice is overdue, on pages that show nothing else about the package.
// Has no height while the package is paid.
Item {
    id: root

    property InvoiceOverdueCubit cubit: InvoiceOverdueCubit {}

    implicitHeight: cubit.state.isExpired ? box.implicitHeight : 0

    InvoiceOverdueBox {
        id: box

        width: parent.width
        overview: root.cubit.state
    }
}
