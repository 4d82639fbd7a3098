/*
 * Fills the fixed hues of the palette once, in the constructor, and hands them out as a list of
 * copies.
 */
#include "core/ui/theme/scheme_palette.h"

static SchemeHue hue(QRgb shade1, QRgb shade2, QRgb shade3, QRgb shade4, QRgb shade5)
{
    // Aggregate initialization goes by position, so the shades must keep the order of the fields
    // in SchemeHue. QColor(QRgb) ignores the alpha byte, so 0x323fb6 is opaque.
    return {QColor(shade1), QColor(shade2), QColor(shade3), QColor(shade4), QColor(shade5)};
}

SchemePalette::SchemePalette(QObject* parent)
    : QObject(parent)
    , paletteIndigo(hue(0x323fb6, 0x515cc1, 0x656fc8, 0x8e95d7, 0xa3a9de))
    , palettePink(hue(0xe140a1, 0xe55daf, 0xe970b9, 0xef96cb, 0xf2a9d5))
    , paletteOrange(hue(0xe76f00, 0xeb8526, 0xed9340, 0xf2b073, 0xf4be8c))
    , paletteTeal(hue(0x05afa5, 0x2abbb2, 0x44c3bb, 0x76d3cd, 0x8fdbd7))
    , paletteGreen(hue(0x00a96c, 0x26b682, 0x4bcb9d, 0x7bd9b7, 0x93e0c5))
    , paletteViolet(hue(0x8f00ff, 0xa026ff, 0xab40ff, 0xc173ff, 0xcd8cff))
    , palettePlum(hue(0xa00057, 0xae2670, 0xb84081, 0xcb73a3, 0xd48cb3))
    , palettePetrol(hue(0x005275, 0x266c8a, 0x407d97, 0x73a0b3, 0x8cb1c1))
    , paletteBlue(hue(0x0069ff, 0x2680ff, 0x408eff, 0x73acff, 0x8cbbff))
{
}

QList<SchemeHue> SchemePalette::hues() const
{
    // A hue left out here still exists as a property, but callers of this list miss it. Appending
    // one keeps the positions of the others.
    return {paletteIndigo, palettePink, paletteOrange, paletteTeal, paletteGreen, paletteViolet,
        palettePlum, palettePetrol, paletteBlue};
}
