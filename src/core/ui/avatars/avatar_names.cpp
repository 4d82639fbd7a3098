#include "core/ui/avatars/avatar_names.h"

#include <QTextBoundaryFinder>

QString AvatarNames::initial(const QString& name)
{
    QTextBoundaryFinder boundaries(QTextBoundaryFinder::Grapheme, name);
    return name.left(boundaries.toNextBoundary());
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
    return QColor::fromHslF(float(hue(name)) / 360, 0.57F, 0.45F);
}

QColor AvatarNames::letter(const QString& name)
{
    return QColor::fromHslF(float(hue(name)) / 360, 0.43F, 0.97F, 0.75F);
}

bool AvatarNames::isNumber(const QString& name)
{
    bool isNumber = false;
    name.toLongLong(&isNumber);
    return isNumber;
}
