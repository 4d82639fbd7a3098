#pragma once

#include "core/ui/theme/text_style.h"
#include "core/ui/theme/theme_value.h"

#include <QObject>

// The design's text styles, named after their weight and font size on desktops. On phones, the same
// style can have another weight and size. Styles that the design doesn't define for the current
// platform are empty.
class AppTextStyles : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    THEME_VALUE(TextStyle, bold26);
    THEME_VALUE(TextStyle, regular26);
    THEME_VALUE(TextStyle, bold20);
    THEME_VALUE(TextStyle, bold18);
    THEME_VALUE(TextStyle, regular18);
    THEME_VALUE(TextStyle, bold16);
    THEME_VALUE(TextStyle, semiBold16);
    THEME_VALUE(TextStyle, phoneBold16);
    THEME_VALUE(TextStyle, phoneSemiBold16);
    THEME_VALUE(TextStyle, phoneRegular16);
    THEME_VALUE(TextStyle, phoneBold15);
    THEME_VALUE(TextStyle, phoneSemiBold15);
    THEME_VALUE(TextStyle, regular16);
    THEME_VALUE(TextStyle, bold14);
    THEME_VALUE(TextStyle, semiBold14);
    THEME_VALUE(TextStyle, regular14);
    THEME_VALUE(TextStyle, bold13);
    THEME_VALUE(TextStyle, semiBold13);
    THEME_VALUE(TextStyle, regular13);
    THEME_VALUE(TextStyle, bold12);
    THEME_VALUE(TextStyle, semiBold12);
    THEME_VALUE(TextStyle, regular12);

public:
    explicit AppTextStyles(QObject* parent = nullptr)
        : AppTextStyles(platformLayout(), parent)
    {
    }
    explicit AppTextStyles(DesignLayout layout, QObject* parent = nullptr);

private:
    void fillDesktop();
    void fillPhone();
};
