/*
 * Gives every value of the theme its content for one layout. The constructor builds a ThemeSource,
 * which joins the layout to its text styles, sets the base colours and then hands the source to
 * one function for each group of components. Those functions copy the base colours into larger
 * styles, so the colours have to be there first. Where desktops and phones differ, a value goes
 * through pick(); anything else is the same on both.
 */
#include "core/ui/theme/app_theme.h"

// Takes 0xAARRGGBB. QColor's constructor for a QRgb ignores the alpha and makes the colour opaque,
// so colours such as 0x805e576f need fromRgba().
static QColor argb(QRgb color)
{
    return QColor::fromRgba(color);
}

// The text styles for the component themes. pick() chooses between values for desktops and phones.
struct ThemeSource {
    // Has to stay above `text`: members are initialized in the order of their declaration, and the
    // initializer of `text` reads `layout`.
    DesignLayout layout;
    AppTextStyles text{layout};

    // Both arguments need the same type, or T can't be deduced. Two braced lists give no type at
    // all, so such calls name it, as in pick<Insets>(). Both arguments are evaluated, whichever is
    // returned.
    template <class T>
    T pick(const T& desktop, const T& phone) const
    {
        return layout == DesignLayout::desktop ? desktop : phone;
    }
};

// The source lives only until the constructor ends, so the fill functions must not keep references
// to it.
AppTheme::AppTheme(DesignLayout layout, QObject* parent)
    : QObject(parent)
    , isMobilePlatform(layout == DesignLayout::phone)
{
    const ThemeSource source{layout};
    // Must come first: the other functions copy these colours, and would otherwise copy invalid
    // ones. The order of the others is free, as none reads a value that another one sets.
    fillColors();
    fillMessages(source);
    fillLists(source);
    fillButtons(source);
    fillForms(source);
    fillDialogs(source);
    fillCalls(source);
    fillMedia(source);
}

void AppTheme::fillColors()
{
    brandYellow = argb(0xffffdd00);
    textDark = argb(0xff0a0203);
    white = argb(0xffffffff);
    greyBackground = argb(0xfff3f3f7);
    greyText = argb(0xff8e899a);
    greyBorder = argb(0xffeae9ec);
    lightBackground = argb(0xfff9f9fb);
    // Alpha 0x80 is 128 of 255, so about half of what lies below shows through.
    scrim = argb(0x805e576f);
    magenta = argb(0xffe83289);

    red = argb(0xffe31f26);
    green = argb(0xff0cbe7e);
    blue = argb(0xff0069ff);
    darkGrey = argb(0xff6e687d);
    chipText = argb(0xff5e576f);
    borderGrey = argb(0xffdfdde2);
    // This is brandYellow mixed half and half with white: 0xdd becomes 0xee and 0x00 becomes 0x80.
    // It is a separate number, so it doesn't follow a change of brandYellow.
    hoverYellow = argb(0xffffee80);
    disabledGrey = argb(0xffb5b3b3);
    selectedText = argb(0xffcce1ff);
}

void AppTheme::fillMessages(const ThemeSource& source)
{
    // A style used without pick() serves both layouts, so AppTextStyles has to define it for both.
    // The styles whose names start with "phone" are used only as the second argument of pick().
    const auto& text = source.text;
    // The border is a valid but fully transparent colour. The divider can't be greyBackground
    // here, as that is the bubble's own colour.
    sentBubbleColors = {
        .background = greyBackground,
        .border = argb(0x00000000),
        .text = textDark,
        .accent = argb(0xfffff8cc),
        .divider = borderGrey,
    };
    receivedBubbleColors = {
        .background = white,
        .border = greyBorder,
        .text = textDark,
        .accent = argb(0xfffff8cc),
        .divider = greyBackground,
    };
    sentBubbleTextStyles = {
        .titleStyle = text.semiBold14,
        .bodyStyle = text.regular14,
        .cardBackground = white,
        .secondaryColor = greyText,
    };
    // Copies the finished styles of sent bubbles, so this has to follow their assignment. Only the
    // card differs: a white one would not stand out from the white bubble.
    receivedBubbleTextStyles = sentBubbleTextStyles;
    receivedBubbleTextStyles.cardBackground = greyBackground;

    // `text` is const, so withColor() yields a separate style and leaves the shared one as it is.
    messageMeta = {
        .strongStyle = source.pick(text.semiBold12, text.bold12).withColor(greyText),
        .plainStyle = source.pick(text.regular12, text.semiBold12).withColor(greyText),
    };
    messageText = {.style = source.pick(text.regular12, text.semiBold12)};

    const QColor hovered = argb(0xffe7e7eb);
    // On hover, the outline takes the colour of the fill and merges with it. The foreground has no
    // hover colour, so resolveStateColor() falls back to textDark. A radius of 99 covers half the
    // height of tiles up to 198 high, as round ends require.
    const auto tile = [&](const QColor& background, const QColor& outline) {
        return AppButtonStyle{
            .foreground = {.normal = textDark, .disabled = textDark},
            .background
            = {.normal = background, .disabled = background, .hoveredOrPressed = hovered},
            .border = {
                .colors = {.normal = outline, .disabled = outline, .hoveredOrPressed = hovered},
                .width = 1,
            },
            .cornerRadius = 99,
        };
    };
    // The translucent button has one grey at two strengths: alpha 0x66 is 40 %, and 0xb3 on hover
    // is 70 %. Its disabled state looks like the normal one.
    attachmentTiles = {
        .greyTile = tile(greyBackground, borderGrey),
        .whiteTile = tile(white, greyBorder),
        .translucentButton = {
            .foreground = {.normal = textDark, .disabled = textDark},
            .background = {
                .normal = argb(0x66e7e7eb),
                .disabled = argb(0x66e7e7eb),
                .hoveredOrPressed = argb(0xb3e7e7eb),
            },
            .cornerRadius = 99,
        },
    };
}

void AppTheme::fillLists(const ThemeSource& source)
{
    const auto& text = source.text;
    navigationItems = {
        .selectedStyle = text.bold14,
        .normalStyle = text.regular14,
        .disabledStyle = text.regular14.withColor(disabledGrey),
    };
    listItems = {
        .titleStyle = text.regular16,
        .titleStrongStyle = source.pick(text.bold16, text.phoneBold15),
        .detailStyle = text.regular13,
        .detailSemiBoldStyle = text.semiBold13,
        .detailBoldStyle = text.bold13,
        .secondTitleStyle = text.regular16,
        .timeStyle = source.pick(text.regular12, text.regular13),
    };
    conversationList = {.style = source.pick(text.regular12, text.regular16)};
    hoverItems = {
        .panelColor = lightBackground,
        .secondaryPanelColor = greyBackground,
        .headerStyle = text.bold16.withColor(darkGrey),
        .itemStyle = text.regular14,
        .disabledItemStyle = text.regular14.withColor(disabledGrey),
    };
    invitationItems = {
        .titleStyle = source.pick(text.bold26, text.regular18),
        .nameStyle = source.pick(text.bold18, text.phoneBold16),
        .bodyStyle = source.pick(text.regular18, text.phoneRegular16),
    };
    // Half-transparent white: blended over the base colour f3f3f7, it gives about f9f9fb.
    skeleton = {.baseColor = greyBackground, .highlightColor = argb(0x80ffffff)};
    scrollbar = {
        .alwaysVisible = true,
        .thickness = 8,
        .color = argb(0xff9e9aa8),
        .activeThickness = 10,
        .activeColor = argb(0xff7e798b),
    };
    // `alwaysVisible` is left out and therefore false. Both scrollbars grow by 2 when active, here
    // from 6 to 8.
    smallScrollbar = {
        .thickness = 6,
        .color = argb(0xffcfcdd4),
        .activeThickness = 8,
        .activeColor = argb(0xff9e9aa8),
    };
}

void AppTheme::fillForms(const ThemeSource& source)
{
    const auto& text = source.text;
    // A named variable, because its type also tells pick() below what the braced desktop cursor
    // is. Alpha 0x99 makes the colour 60 % opaque.
    const CursorStyle phoneCursor{.width = 1, .height = 16, .color = argb(0x990a0203)};
    // The cursor heights are written as 14. and 16. because pick() would otherwise return an int,
    // which braces don't convert to qreal.
    formFields = {
        .floatingLabelStyle = source.pick(text.regular12, text.semiBold12),
        .errorStyle = source.pick(text.regular12, text.semiBold12).withColor(red),
        .inputStyle = text.regular16,
        .optionalSuffixStyle = text.regular14,
        .cursor = {.width = 1, .height = source.pick(14., 16.), .color = argb(0x990a0203)},
    };
    // The hint is derived from this style and differs only in colour, so it keeps the line height
    // of the input that replaces it.
    const TextStyle input = text.regular14.withLineHeightRatio(source.pick(1.35, 1.25));
    // The desktop cursor has height 0 and so follows the height of the text. The insets run left,
    // top, right, bottom: phones have 16 at the sides and 12 above and below.
    textField = {
        .cursor = source.pick({.width = 2, .height = 0, .color = textDark}, phoneCursor),
        .decoration = {.cornerRadius = 12, .borderWidth = 1, .borderColor = borderGrey},
        .inputStyle = input,
        .hintStyle = input.withColor(darkGrey),
        .contentPadding = source.pick<Insets>({16, 16, 16, 16}, {16, 12, 16, 12}),
    };
    dateField = {.style = source.pick(text.regular14, text.regular16)};
    datePicker = {
        .headerStyle = source.pick(text.bold26, text.bold18),
        .monthStyle = source.pick(text.bold16, text.phoneSemiBold16),
        .weekdayStyle = text.regular14.withColor(greyText),
        .dayStyle = source.pick(text.semiBold14, text.semiBold13),
        .yearStyle = source.pick(text.semiBold16, text.phoneSemiBold15),
    };
}

void AppTheme::fillDialogs(const ThemeSource& source)
{
    const auto& text = source.text;
    const auto shadow = [](qreal offsetY, qreal blur, qreal spread, QRgb color) {
        return ShadowSpec{offsetY, blur, spread, argb(color)};
    };
    // The shadows cast upwards have a negative offset, but aren't plain mirror images: on phones
    // the spread is 0 downwards and -7 upwards. Adjust each one separately.
    raisedShadow = source.pick(shadow(14, 30, -13, 0x14676984), shadow(4, 30, 0, 0x14676984));
    raisedShadowUp = source.pick(shadow(-14, 30, -13, 0x14676984), shadow(-4, 30, -7, 0x14676984));
    smallShadow = shadow(2, 9, 0, 0x29676984);
    smallShadowUp = shadow(-12, 12, 0, 0x29676984);
    bubbleShadow = shadow(4, 12, 0, 0x29676984);

    // On phones, the insets keep 24 free on the left and right, so a window 360 wide leaves at
    // most 312 for the dialog. Their 0 at the top and bottom lets it use the full height.
    dialogFrame = {
        .titleStyle = source.pick(text.bold26, text.regular18),
        .contentPadding = source.pick<Insets>({48, 48, 48, 48}, {24, 32, 24, 24}),
        .insetPadding = source.pick<Insets>({40, 24, 40, 24}, {24, 0, 24, 0}),
        .cornerRadius = source.pick(24., 12.),
    };
    dialogTexts = {
        .titleStyle = source.pick(text.bold26, text.regular18),
        .bodyStyle = source.pick(text.regular18, text.phoneRegular16),
    };

    const TextStyle notice = source.pick(text.semiBold12, text.bold12);
    // Each kind tints the same notice style with its own colour. Only errors have a style for
    // details; for the others it stays empty.
    snackbar = {
        .error = {
            .background = argb(0xfffce9e9),
            .textStyle = notice.withColor(red),
            .detailStyle = source.pick(text.regular13, text.semiBold13).withColor(red),
        },
        .info = {.background = argb(0xffe5f0ff), .textStyle = notice.withColor(blue)},
        .success = {.background = argb(0xfff3fcf9), .textStyle = notice.withColor(green)},
    };
    // Text and link are both red, so only the weight tells them apart.
    errorView = {
        .textStyle = text.regular14.withColor(red),
        .linkStyle = text.semiBold14.withColor(red),
        .iconColor = red,
    };
}

void AppTheme::fillCalls(const ThemeSource& source)
{
    const auto& text = source.text;
    // `detailStyle` and `detailAltStyle` get the same values, but are set separately. Change both
    // if they are to stay alike.
    incomingCall = {
        .titleStyle = source.pick(text.bold26, text.regular18),
        .nameStyle = source.pick(text.bold18, text.phoneBold16),
        .detailStyle = source.pick(text.regular18, text.phoneRegular16),
        .detailAltStyle = source.pick(text.regular18, text.phoneRegular16),
        .buttonLabelStyle = source.pick(text.semiBold16, text.phoneSemiBold15),
        .noteStyle = source.pick(text.regular14, text.semiBold12),
    };
    callAvatar = {.size = source.pick(76., 44.)};
    callBanner = {.style = source.pick(text.semiBold13, text.bold12).withColor(green)};
    // Five controls with these gaps between them take 5 * 40 + 4 * 8 = 232 on desktops and 5 * 32
    // + 4 * 4 = 176 on phones.
    callPagination = {.controlSize = source.pick(40., 32.), .spacing = source.pick(8., 4.)};
}

void AppTheme::fillMedia(const ThemeSource& source)
{
    const auto& text = source.text;
    // On desktops, `dimColor` is fully transparent and has no visible effect; on phones it is
    // half-transparent black.
    overlayIconButton = {
        .buttonStyle = {
            .foreground
            = {.normal = white, .disabled = argb(0xff000000), .hoveredOrPressed = white},
            .background = {
                .normal = argb(0xe6181819),
                .disabled = argb(0xffcecccd),
                .hoveredOrPressed = argb(0xff6c6768),
            },
        },
        .iconSize = 24,
        .backgroundColor = source.pick(argb(0xbf0a0203), argb(0xff000000)),
        .dimColor = source.pick(argb(0x00000000), argb(0x80000000)),
    };
    // The buttons have no background colours, so isGiven() is false for their background.
    imageCrop = {
        .titleStyle = source.pick(text.bold16, text.phoneBold16),
        .backgroundColor = argb(0xff000000),
        .overlayColor = argb(0xe6231b1c),
        .buttonStyle = {
            .textStyle = source.pick(text.semiBold16, text.phoneSemiBold15),
            .foreground
            = {.normal = white, .disabled = greyText, .hoveredOrPressed = argb(0xffefeef1)},
        },
    };
}

void AppTheme::fillButtons(const ThemeSource& source)
{
    // Makes both sizes from one style. withTextStyle() also sets the corner radius to 12, so a
    // radius given in `style` would be lost.
    const auto variant = [&](const AppButtonStyle& style) {
        return ButtonVariantTheme{
            .small = style.withTextStyle(source.text.semiBold14),
            .large
            = style.withTextStyle(source.pick(source.text.semiBold16, source.text.phoneSemiBold15)),
        };
    };
    const auto filled = [&](const StateColors& foreground, const StateColors& background) {
        return variant({.foreground = foreground, .background = background});
    };
    // `selected` is left out, but resolves to `normal` and so is white, too.
    const StateColors allWhite{.normal = white, .disabled = white, .hoveredOrPressed = white};

    // The text has no hover colour and stays dark while the fill turns to hoverYellow.
    primaryButton = filled({.normal = textDark, .disabled = argb(0xffaeabb7)},
        {.normal = brandYellow, .disabled = argb(0xfff3f3f4), .hoveredOrPressed = hoverYellow});
    outlinedButton = variant({
        .foreground = {.normal = textDark, .disabled = argb(0xffcfcdd4)},
        .border = {
            .colors
            = {.normal = brandYellow, .disabled = borderGrey, .hoveredOrPressed = hoverYellow},
            .width = 1.5,
        },
    });
    successButton
        = filled({.normal = white, .disabled = argb(0xff9e9aa8), .hoveredOrPressed = white},
            {.normal = green, .disabled = argb(0xfff3f3f4), .hoveredOrPressed = argb(0xff6dd8b2)});
    // The hover and disabled fills are red mixed with white, at about 50 % and 20 % red: 0x1f
    // becomes 0x8f and 0xd2. They need new numbers if `red` changes.
    dangerButton = filled(allWhite,
        {.normal = red, .disabled = argb(0xfff9d2d4), .hoveredOrPressed = argb(0xfff18f92)});
    accentButton = filled(allWhite,
        {.normal = magenta, .disabled = borderGrey, .hoveredOrPressed = argb(0xffec83c2)});
    bannerButton = filled(allWhite,
        {.normal = textDark, .disabled = borderGrey, .hoveredOrPressed = argb(0xff3b3535)});

    // The two greys of the disabled successButton with their roles swapped: the darker one is the
    // fill here.
    loadingFill = argb(0xff9e9aa8);
    loadingContent = argb(0xfff3f3f4);

    // The braces list the normal fill, the hovered fill and the content, in the order of the
    // fields in MicroButtonColors.
    microButtons = {
        .style = {.textStyle = source.text.semiBold13},
        .disabledFill = argb(0xffcfcdd4),
        .yellow = {brandYellow, argb(0xffffeb66), argb(0xff000000)},
        .green = {green, argb(0xff6dd8b2), white},
        .red = {red, argb(0xfff18f92), white},
        .violet = {argb(0xff45197d), argb(0xff65197d), white},
    };
    // Set directly and not through variant(), so the radius of 36 is kept.
    smallIconButton = {
        .foreground = {.normal = textDark, .disabled = white},
        .background = {
            .normal = brandYellow,
            .disabled = argb(0xffcfcdd4),
            .hoveredOrPressed = hoverYellow,
        },
        .cornerRadius = 36,
    };
    // The radius of 0 must be written out, because AppButtonStyle starts with 12.
    menuButton = {
        .textStyle = source.text.regular14,
        .foreground = {.normal = textDark, .disabled = greyText},
        .background = {.normal = white, .disabled = white, .hoveredOrPressed = lightBackground},
        .cornerRadius = 0,
    };
    // Hovering comes before selection in resolveStateColor(), so a selected button turns to
    // lightBackground under the pointer and back to greyBackground afterwards.
    listButton = {.style = {
        .background = {
            .normal = white,
            .disabled = white,
            .hoveredOrPressed = lightBackground,
            .selected = greyBackground,
        },
    }};
}
