#include "core/ui/popups/popup_chain.h"

#include "core/ui/qt_internals.h"

bool PopupChain::contains(const QQuickItem* content, const QQuickItem* item)
{
    while (item && item != content) {
        const QObject* popup = popupOf(item);
        item = popup ? ownerOf(popup) : item->parentItem();
    }
    return item;
}
