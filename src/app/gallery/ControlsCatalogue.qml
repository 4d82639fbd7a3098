import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T

import Orvo.Gallery
import Orvo.Ui

// Notices, menus, popovers, dialogs, frames and small controls.
Flow {
    id: root

    readonly property var nothing: () => {}

    component Label: AppText {
        style: AppTextStyles.regular14
    }

    spacing: 32

    Example {
        name: "SnackbarView"

        SnackbarView {
            message.text: "Plik został zapisany"
            message.kind: QVSnackbarMessageType.Success
            message.icon: IconAssets.tick_small
        }
        SnackbarView {
            message.text: "Nie udało się skopiować pliku"
            message.kind: QVSnackbarMessageType.Error
            message.icon: IconAssets.error
        }
        SnackbarView {
            width: parent.width
            message.text: "Trwa przesyłanie pliku. Może to potrwać dłużej, gdy połączenie jest wolne."
            message.kind: QVSnackbarMessageType.Info
            message.icon: IconAssets.info
        }
        PrimaryButton {
            text: "Show for a while"
            small: true
            action: () => SnackbarScope.controller.showSuccess("File has been saved")
        }
        PrimaryButton {
            text: "Show until hidden"
            small: true
            action: () => SnackbarScope.controller.showProgress("File transfer in progress...")
        }
        SecondaryButton {
            text: "Hide"
            small: true
            action: () => SnackbarScope.controller.hide()
        }
    }

    Example {
        name: "ErrorView, ErrorPage, InlineErrorMessage"

        ErrorView {
            width: parent.width
            refresh: () => loading = true
        }
        ErrorView {
            width: parent.width
            loading: true
        }
        ErrorPage {
            width: parent.width
            height: 80
        }
        InlineErrorMessage {
            width: parent.width
            text: "Podany adres e-mail jest już wykorzystany"
        }
        InlineErrorMessage {
            width: parent.width
            text: "Podany adres e-mail jest już wykorzystany"
            withIcon: false
        }
    }

    Example {
        name: "AppPopupMenu, MenuPopup"

        AppPopupMenu {
            text: "Menu"
            entries: [
                MenuTextEntry {
                    text: "Choose photo"
                    icon: IconAssets.photo_or_video
                    action: root.nothing
                },
                MenuSeparatorEntry {},
                MenuTextEntry {
                    text: "Disabled"
                    icon: IconAssets.edit
                },
                MenuSeparatorEntry {},
                MenuViewEntry {
                    text: "With a view"
                    icon: IconAssets.person
                    action: root.nothing
                    view: Column {
                        Label {
                            text: "Anna Nowak"
                        }
                        TextChip {
                            text: "QV: 1234567"
                        }
                    }
                },
                MenuSeparatorEntry {},
                MenuTextEntry {
                    text: "Delete photo"
                    icon: IconAssets.trash
                    action: root.nothing
                }
            ]

            Label {
                text: "Open to the right"
            }
        }
        AppPopupMenu {
            anchors.right: parent.right
            text: "Menu"
            alignment: AppPopupMenu.BottomRight
            entries: MenuTextEntry {
                text: "The only entry"
                action: root.nothing
            }

            Label {
                text: "Open to the left"
            }
        }
        Label {
            id: pointedAt

            text: "Press the right button here"

            MouseArea {
                anchors.fill: parent
                acceptedButtons: Qt.RightButton
                onClicked: mouse => menu.openAt(pointedAt, Qt.point(mouse.x, mouse.y), false)
            }
        }
        MenuPopup {
            id: menu

            text: "Menu"
            entries: MenuTextEntry {
                text: "The only entry"
                action: root.nothing
            }
        }
    }

    Example {
        name: "KitPopover, HelpLabel, FieldHintTooltip, CopiedFeedback"

        KitPopover {
            direction: KitPopover.Down
            offset: 4
            waitDuration: 500
            popover: Label {
                text: "After half a second"
            }

            PrimaryButton {
                text: "KitPopover"
                small: true
                action: root.nothing
            }
        }
        HelpLabel {
            width: parent.width
            text: "Wprowadź e-mail"

            LabeledTextField {
                label: "E-mail"
            }
        }
        FieldHintTooltip {
            x: 32
            width: parent.width - x
            text: "Wypełnij, jeśli bierzesz fakturę na firmę"

            LabeledTextField {
                label: "NIP"
            }
        }
        CopiedFeedback {
            value: () => "1234567"

            Label {
                text: "1234567"
            }
        }
    }

    Example {
        name: "Chips, tags and boxes"

        Flow {
            width: parent.width
            spacing: 12

            TextChip {
                text: "QV: 1234567"
            }
            MarqueeTag {
                width: 120
                text: "Kierowniczka zespołu wdrożeń"
            }
            AccentDot {}
            ElevatedBox {
                padding: 16

                Label {
                    text: "ElevatedBox"
                }
            }
            ShadowCard {
                Label {
                    text: "ShadowCard"
                }
            }
            DimmedOverlay {
                dimmed: true

                RoundedPanel {
                    padding: 24

                    Label {
                        text: "DimmedOverlay"
                    }
                }
            }
        }
        SkeletonShimmer {
            width: parent.width

            ColumnLayout {
                RowLayout {
                    spacing: 16

                    SkeletonBox {
                        implicitWidth: 20
                        implicitHeight: 20
                        radius: 40
                    }
                    SkeletonBox {
                        implicitWidth: 160
                        implicitHeight: 20
                        radius: 4
                    }
                }
                SkeletonBox {
                    Layout.fillWidth: true
                    implicitHeight: 20
                    radius: 4
                }
            }
        }
    }

    Example {
        name: "Expanding sections"

        Row {
            spacing: 16

            ExpandableHeader {
                id: header

                action: () => expanded = !expanded
            }
            ExpandableSection {
                expanded: header.expanded

                Label {
                    text: "ExpandableSection"
                }
            }
        }
        AnimatedReveal {
            width: parent.width
            shown: toggle.expanded
            body: Label {
                text: "AnimatedReveal"
            }

            Row {
                ChevronToggleHeader {
                    id: toggle

                    expanded: true
                    tint: AppTheme.blue
                    action: () => expanded = !expanded
                }
            }
        }
        ConsentCheckboxRow {
            width: parent.width
            text: "I accept the terms"
            action: checked => value = checked

            TaggedText {
                style: AppTextStyles.regular14
                text: "I accept the <bold-link>terms</bold-link>"
                boldLinkAction: root.nothing
            }
        }
        ConsentCheckboxRow {
            width: parent.width
            text: "Disabled"
            isError: true

            Label {
                text: "Without an action"
            }
        }
    }

    Example {
        name: "ScrollableListView"

        ScrollableListView {
            width: parent.width
            height: 120

            Repeater {
                model: 6

                Label {
                    required property int index

                    width: parent.width
                    padding: 12
                    text: "Row " + (index + 1)
                }
            }
        }
    }

    Example {
        name: "EmojiGrid"

        EmojiGrid {
            width: parent.width
            height: 120
            emojis: Array.from({ length: 30 }, (_, index) => ({
                        name: "Emoji " + (index + 1),
                        picture: IconPictures.url(IconAssets.smiley, AppTheme.textDark)
                    }))
        }
    }

    Example {
        name: "ConversationTileLayout"

        ConversationTileLayout {
            width: parent.width
            actionButtonShown: true
            actionName: "Remove"
            action: root.nothing
            leading: ClippedPicture {
                size: UserAvatarSize.medium
                displayName: "Anna"
            }
            title: Label {
                text: "Anna Nowak-Kowalska z działu"
                elide: Text.ElideRight
            }
            titleTrailing: AccentDot {}
            trailing: LiveDateLabel {
                date: new Date()
            }
            subtitle: Label {
                text: "Do zobaczenia jutro o dziesiątej w biurze"
                elide: Text.ElideRight
            }
        }
    }

    Example {
        name: "AppDialog, InfoDialog, DialogPopup"
        width: root.width

        SecondaryButton {
            text: "Otwórz okno dialogowe"
            action: () => dialog.open()
        }

        DialogPopup {
            id: dialog

            parent: T.Overlay.overlay
            contentItem: InfoDialog {
                title: "Błąd"
                message: "Nie udało się rozpocząć rozmowy. Sprawdź połączenie i spróbuj ponownie."
                closeAction: () => dialog.close()
            }
        }

        ContentBox {
            padding: 24
            background: Rectangle {
                color: AppTheme.scrim
            }

            ColumnLayout {
                spacing: 24

                AppDialog {
                    title: "Czy na pewno chcesz zamknąć aplikację?"

                    SecondaryButton {
                        text: "Anuluj"
                        action: root.nothing
                    }
                    PrimaryButton {
                        text: "Zamknij"
                        action: root.nothing
                    }
                }
                InfoDialog {
                    title: "Błąd"
                    message: "Nie udało się rozpocząć rozmowy. Sprawdź połączenie i spróbuj ponownie."
                }
            }
        }
    }

    Example {
        name: "DatePickerHeader"

        DatePickerHeader {
            width: parent.width
            title: "Wybierz datę"
        }
        DatePickerHeader {
            isLandscape: true
            compact: true
            title: "Wybierz datę"
            selectedDate: "12 maja 2026"
        }
    }

    Example {
        name: "CalendarPicker, AppDatePickerDialog"

        CalendarPicker {
            id: calendar

            width: parent.width
            firstDay: "2010-01-01"
            lastDay: DateLabels.calendarDay
            selectedDay: DateLabels.calendarDay
            onDateChosen: day => selectedDay = day
        }
        PrimaryButton {
            text: "Choose a day"
            action: () => datePicker.showDatePickerDialog(calendar.selectedDay, calendar.firstDay, calendar.lastDay, visualFocus)
        }
        AppDatePickerDialog {
            id: datePicker

            onDateChosen: day => calendar.selectedDay = day
        }
    }

    Example {
        name: "PageScaffold, PublicPageHeader"
        width: root.width

        PageScaffold {
            width: parent.width
            height: 240
            mode: PageHeader.ShadowAndDivider
            header: PublicPageHeader {
                mode: PublicPageHeader.NeedAccount
            }

            ScrollArea {
                padding: 24
                content: Label {
                    text: "Scroll to see the header's shadow.\n".repeat(20)
                }
            }
        }
        PublicPageHeader {
            width: parent.width
            mode: PublicPageHeader.AlreadyHaveAccount
        }
    }

    Example {
        name: "TileGrid, LayoutGridOverlay"
        width: root.width

        Row {
            spacing: 16

            SelectionCheckbox {
                id: columns

                text: "Columns"
                action: checked => value = checked
            }
            SelectionCheckbox {
                id: rows

                text: "Rows"
                action: checked => value = checked
            }
            SelectionCheckbox {
                id: baseline

                text: "Baseline"
                action: checked => value = checked
            }
        }
        LayoutGridOverlay {
            width: parent.width
            columnsShown: columns.value
            rowsShown: rows.value
            baselineShown: baseline.value

            TileGrid {
                columns: 3
                minTileWidth: 200
                spacing: 16
                runSpacing: 16
                alignment: Qt.AlignHCenter

                Repeater {
                    model: 5

                    Rectangle {
                        implicitHeight: 48
                        color: AppTheme.greyBackground
                    }
                }
            }
        }
    }
}
