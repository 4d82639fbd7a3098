pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Packages
import Orvo.Ui

// The other packages that the company can buy, side by side and equally high.
Flickable {
    id: root

    required property PackagesCubit cubit
    required property int planType
    required property string vatRate
    required property string planOnItsWay

    implicitHeight: cards.height + 24
    contentWidth: cards.width
    flickableDirection: Flickable.HorizontalFlick
    boundsBehavior: Flickable.StopAtBounds
    clip: true

    AppScrollBar.horizontal: AppScrollBar {}

    // Scrolls to an item that gets the focus by the keyboard.
    FocusMoves {
        area: root
        onMovedTo: item => {
            if (item === root || reason === Qt.MouseFocusReason)
                return;
            const left = item.mapToItem(root.contentItem, 0, 0).x - 48;
            const right = left + item.width + 96;
            root.contentX = Math.max(0, Math.min(left, Math.max(root.contentX, right - root.width), root.contentWidth - root.width));
        }
    }

    Row {
        id: cards

        readonly property real tallest: Array.from(children).reduce((most, card) => Math.max(most, card.implicitHeight), 0)

        spacing: 24

        Repeater {
            model: root.cubit.otherPlans

            PackageCard {
                height: cards.tallest
                planType: root.planType
                vatRate: root.vatRate
                planOnItsWay: root.planOnItsWay
                onBought: root.cubit.submitCompanyBillingForm(item)
                onPeriodToggled: root.cubit.togglePlanType()
            }
        }
    }
}
