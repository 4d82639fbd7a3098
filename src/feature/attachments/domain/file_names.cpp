/*
 * Prepares names for files in a local folder. A foreign name goes through safeFileName() first,
 * and numberedFileName() then shortens the result and adds a number, so that a caller can try 0,
 * 1, 2 until a name is free.
 */
#include "feature/attachments/domain/file_names.h"

using namespace Qt::StringLiterals;

static constexpr qsizetype maxNameLength = 255; // bytes

QString withoutDirectionMarks(QString name)
{
    static const QString marks
        = u"\u061c\u200e\u200f\u202a\u202b\u202c\u202d\u202e\u2066\u2067\u2068\u2069"_s;
    return name.removeIf([](QChar character) { return marks.contains(character); });
}

QString safeFileName(const QString& name)
{
    QString safe = withoutDirectionMarks(
        name.mid(std::max(name.lastIndexOf(u'/'), name.lastIndexOf(u'\\')) + 1));
    safe.removeIf([](QChar character) { return character.category() == QChar::Other_Control; });
    safe = safe.trimmed();
    // A name such as "docs/" is empty after the cut, and "." and ".." stand for folders.
    return safe.isEmpty() || safe == u"."_s || safe == u".."_s ? u"file"_s : safe;
}

// Removes characters before the extension, or at the end of a name without one.
static QString shortened(QString name, qsizetype maxSize)
{
    const auto dot = name.lastIndexOf(u'.');
    const bool hasExtension = dot > 0 && name.size() - dot <= 20;
    for (auto end = hasExtension ? dot : name.size(); name.toUtf8().size() > maxSize;) {
        // A surrogate pair goes as a whole, because half of one isn't valid text.
        const int units = name[end - 1].isLowSurrogate() ? 2 : 1;
        end -= units;
        name.remove(end, units);
    }
    return name;
}

QString numberedFileName(const QString& safeName, int number)
{
    const QString suffix = number == 0 ? QString() : u" (%1)"_s.arg(number);
    QString name = shortened(safeName, maxNameLength - suffix.size());
    // The search skips a leading dot, so ".profile" becomes ".profile (1)".
    const auto dot = name.indexOf(u'.', 1);
    return name.insert(dot < 0 ? name.size() : dot, suffix);
}
