import QtQuick

ChevronToggleHeader {
    icon: IconAssets.chevron_arrow_down_small
}
