/*
 * Holds the design's values for QML and C++ in one object, from single colours to complete
 * component styles. Constructing it sets every value for one layout, either the platform's own or
 * a given one. The base colours are copied into the component styles at that time, so changing a
 * base colour later would not reach them. The value types come from the included headers, one for
 * each area of the interface.
 */
#pragma once

#include "core/ui/theme/app_text_styles.h"
#include "core/ui/theme/button_themes.h"
#include "core/ui/theme/call_themes.h"
#include "core/ui/theme/dialog_themes.h"
#include "core/ui/theme/form_themes.h"
#include "core/ui/theme/list_themes.h"
#include "core/ui/theme/media_themes.h"
#include "core/ui/theme/message_themes.h"

// Defined in app_theme.cpp. This declaration is enough here, as the functions below only take
// references to it.
struct ThemeSource;

// The colours, sizes and styles of the design, named by their purpose. The design is always light,
// whatever the system's setting is.
class AppTheme : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    THEME_VALUE(bool, isMobilePlatform);

    // The colours down to `selectedText` are the base palette. fillColors() sets them before
    // anything else, and many of the styles below contain copies of them.
    THEME_VALUE(QColor, brandYellow);
    THEME_VALUE(QColor, textDark);
    THEME_VALUE(QColor, white);
    THEME_VALUE(QColor, greyBackground);
    THEME_VALUE(QColor, greyText);
    THEME_VALUE(QColor, greyBorder);
    THEME_VALUE(QColor, lightBackground);
    THEME_VALUE(QColor, scrim);
    THEME_VALUE(QColor, magenta);

    THEME_VALUE(QColor, red); // errors and destructive actions
    THEME_VALUE(QColor, green); // success and calls
    THEME_VALUE(QColor, blue); // information
    THEME_VALUE(QColor, darkGrey); // hints and inactive input
    THEME_VALUE(QColor, chipText);
    THEME_VALUE(QColor, borderGrey);
    THEME_VALUE(QColor, hoverYellow);
    THEME_VALUE(QColor, disabledGrey);
    THEME_VALUE(QColor, selectedText); // the background of selected text

    // Sent bubbles are grey and received ones white, and the cards inside have the opposite colour
    // to stand out.
    THEME_VALUE(MessageBubbleColors, sentBubbleColors);
    THEME_VALUE(MessageBubbleColors, receivedBubbleColors);
    THEME_VALUE(MessageBubbleTextStyles, sentBubbleTextStyles);
    THEME_VALUE(MessageBubbleTextStyles, receivedBubbleTextStyles);
    THEME_VALUE(AttachmentTileTheme, attachmentTiles);
    THEME_VALUE(MessageMetaTextStyles, messageMeta);
    THEME_VALUE(MessageTextTheme, messageText);

    THEME_VALUE(NavigationItemTheme, navigationItems);
    THEME_VALUE(ListItemTextStyles, listItems);
    THEME_VALUE(ConversationListTextStyle, conversationList);
    THEME_VALUE(HoverItemTheme, hoverItems);
    THEME_VALUE(InvitationItemTextStyles, invitationItems);
    THEME_VALUE(SkeletonColors, skeleton);
    THEME_VALUE(ScrollbarStyle, scrollbar); // of pages
    THEME_VALUE(ScrollbarStyle, smallScrollbar); // of all other views

    // Each of these variants has a small and a large style that differ only in their text style.
    THEME_VALUE(ButtonVariantTheme, primaryButton);
    THEME_VALUE(ButtonVariantTheme, outlinedButton);
    THEME_VALUE(ButtonVariantTheme, successButton);
    THEME_VALUE(ButtonVariantTheme, dangerButton);
    THEME_VALUE(ButtonVariantTheme, accentButton);
    THEME_VALUE(ButtonVariantTheme, bannerButton); // visible on brandYellow and on white
    THEME_VALUE(QColor, loadingFill);
    THEME_VALUE(QColor, loadingContent);
    THEME_VALUE(MicroButtonTheme, microButtons);
    THEME_VALUE(AppButtonStyle, smallIconButton);
    THEME_VALUE(AppButtonStyle, menuButton);
    THEME_VALUE(ListButtonTheme, listButton);

    THEME_VALUE(FormFieldTheme, formFields);
    THEME_VALUE(TextFieldTheme, textField);
    THEME_VALUE(DateFieldTextStyle, dateField);
    THEME_VALUE(DatePickerTheme, datePicker);

    // The names ending in "Up" are for shadows that fall above their element, with a negative
    // `offsetY`.
    THEME_VALUE(ShadowSpec, raisedShadow);
    THEME_VALUE(ShadowSpec, raisedShadowUp);
    THEME_VALUE(ShadowSpec, smallShadow);
    THEME_VALUE(ShadowSpec, smallShadowUp);
    THEME_VALUE(ShadowSpec, bubbleShadow);
    THEME_VALUE(DialogFrameTheme, dialogFrame);
    THEME_VALUE(DialogTextStyles, dialogTexts);
    THEME_VALUE(SnackbarColors, snackbar);
    THEME_VALUE(ErrorViewTheme, errorView);

    THEME_VALUE(IncomingCallTheme, incomingCall);
    THEME_VALUE(CallAvatarTheme, callAvatar);
    THEME_VALUE(CallBannerTheme, callBanner);
    THEME_VALUE(CallPaginationTheme, callPagination);
    THEME_VALUE(OverlayIconButtonTheme, overlayIconButton);
    THEME_VALUE(ImageCropTheme, imageCrop);

public:
    // QML uses this constructor for the singleton. It passes on the layout of the platform that
    // the program runs on.
    explicit AppTheme(QObject* parent = nullptr)
        : AppTheme(platformLayout(), parent)
    {
    }
    // For a layout chosen by the caller, whatever the platform is. It does the actual work for
    // both constructors.
    explicit AppTheme(DesignLayout layout, QObject* parent = nullptr);

private:
    // Each function sets a group of the fields above.
    void fillColors();
    // This function and those below may run in any order, but only after fillColors(), whose
    // colours they read. A new field needs its value in one of them.
    void fillMessages(const ThemeSource& source);
    void fillLists(const ThemeSource& source);
    void fillButtons(const ThemeSource& source);
    void fillForms(const ThemeSource& source);
    void fillDialogs(const ThemeSource& source);
    void fillCalls(const ThemeSource& source);
    void fillMedia(const ThemeSource& source);
};
