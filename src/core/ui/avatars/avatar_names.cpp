#include "core/ui/avatars/avatar_names.h"

#include <QTextBoundaryFinder>

QString AvatarNames::initial(const QString& name)
{
    QTextBoundaryFinder letters(QTextBoundaryFinder::Grapheme, name);
    return name.left(letters.toNextBoundary());
}

int AvatarNames::hue(const QString& name)
{
    quint64 sum = 0;
    for (const char32_t character : name.toUcs4())
        sum = character + (sum * 32) % (quint64(1) << 32);
    return static_cast<int>(sum % 360);
}

QColor AvatarNames::background(const QString& name)
{
    return QColor::fromHslF(hue(name) / 360.0, 0.57, 0.45);
}

QColor AvatarNames::letter(const QString& name)
{
    return QColor::fromHslF(hue(name) / 360.0, 0.43, 0.97, 0.75);
}

bool AvatarNames::isNumber(const QString& name)
{
    bool isNumber = false;
    name.toLongLong(&isNumber);
    return isNumber;
}
