#pragma once

#include "core/ui/theme/theme_value.h"

#include <QColor>
#include <QObject>

// One hue, from its darkest shade to its lightest.
struct SchemeHue {
    Q_GADGET
    QML_VALUE_TYPE(schemeHue)
    THEME_VALUE(QColor, shade1);
    THEME_VALUE(QColor, shade2);
    THEME_VALUE(QColor, shade3);
    THEME_VALUE(QColor, shade4);
    THEME_VALUE(QColor, shade5);

    bool operator==(const SchemeHue&) const = default;
};

// The colours of the groups in an organization's scheme.
class SchemePalette : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    THEME_VALUE(SchemeHue, paletteIndigo);
    THEME_VALUE(SchemeHue, palettePink);
    THEME_VALUE(SchemeHue, paletteOrange);
    THEME_VALUE(SchemeHue, paletteTeal);
    THEME_VALUE(SchemeHue, paletteGreen);
    THEME_VALUE(SchemeHue, paletteViolet);
    THEME_VALUE(SchemeHue, palettePlum);
    THEME_VALUE(SchemeHue, palettePetrol);
    THEME_VALUE(SchemeHue, paletteBlue);

public:
    explicit SchemePalette(QObject* parent = nullptr);

    // All hues, in the order in which they are assigned to groups.
    QList<SchemeHue> hues() const;
};
