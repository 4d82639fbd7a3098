#include "core/ui/theme/app_text_styles.h"

#include "core/log/log.h"

#include <QFontDatabase>
#include <QResource>

using namespace Qt::StringLiterals;

static constexpr QFont::Weight regular = QFont::Normal;
static constexpr QFont::Weight semiBold = QFont::DemiBold;
static constexpr QFont::Weight bold = QFont::Bold;

// Loads the program's font at the first use of a text style.
static void loadFont()
{
    static const bool isLoaded = [] {
        bool areLoaded = true;
        for (const auto& file : {u":/fonts/400.ttf"_s, u":/fonts/600.ttf"_s, u":/fonts/700.ttf"_s})
            areLoaded
                &= QFontDatabase::addApplicationFontFromData(QResource(file).uncompressedData())
                >= 0;
        return areLoaded;
    }();
    if (!isLoaded)
        logError(u"The program's font can't be read"_s);
}

static TextStyle appTextStyle(
    QFont::Weight weight, qreal fontSize, qreal lineHeight, qreal letterSpacing = 0.2)
{
    return {weight, fontSize, lineHeight, letterSpacing};
}

AppTextStyles::AppTextStyles(DesignLayout layout, QObject* parent)
    : QObject(parent)
{
    loadFont();
    bold26 = appTextStyle(bold, 26, 40, 0);
    regular26 = appTextStyle(regular, 26, 40, 0);
    bold14 = appTextStyle(bold, 14, 24);
    semiBold14 = appTextStyle(semiBold, 14, 24);
    regular14 = appTextStyle(regular, 14, 24);
    bold13 = appTextStyle(bold, 13, 18);
    semiBold13 = appTextStyle(semiBold, 13, 18);
    regular13 = appTextStyle(regular, 13, 18);
    if (layout == DesignLayout::desktop)
        fillDesktop();
    else
        fillPhone();
}

void AppTextStyles::fillDesktop()
{
    bold20 = appTextStyle(bold, 20, 32);
    bold18 = appTextStyle(bold, 18, 32);
    regular18 = appTextStyle(regular, 18, 32);
    bold16 = appTextStyle(bold, 16, 24);
    semiBold16 = appTextStyle(semiBold, 16, 24);
    regular16 = appTextStyle(regular, 16, 24);
    bold12 = appTextStyle(bold, 12, 16);
    semiBold12 = appTextStyle(semiBold, 12, 16);
    regular12 = appTextStyle(regular, 12, 16);
}

void AppTextStyles::fillPhone()
{
    bold20 = appTextStyle(bold, 22, 30);
    bold18 = appTextStyle(semiBold, 22, 30);
    regular18 = appTextStyle(bold, 18, 26);
    bold16 = appTextStyle(regular, 18, 26);
    semiBold16 = appTextStyle(bold, 17, 24);
    phoneBold16 = appTextStyle(bold, 16, 24);
    phoneSemiBold16 = appTextStyle(semiBold, 16, 24);
    phoneRegular16 = appTextStyle(regular, 16, 24);
    phoneBold15 = appTextStyle(bold, 15, 24);
    phoneSemiBold15 = appTextStyle(semiBold, 15, 24);
    regular16 = appTextStyle(regular, 15, 24);
    bold12 = appTextStyle(semiBold, 12, 16);
    semiBold12 = appTextStyle(regular, 12, 16);
}
