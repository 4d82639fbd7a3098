#include "feature/attachments/domain/file_names.h"

using namespace Qt::StringLiterals;

static constexpr qsizetype longestName = 255; // bytes

QString withoutDirectionMarks(QString name)
{
    static const QString marks
        = u"\u061c\u200e\u200f\u202a\u202b\u202c\u202d\u202e\u2066\u2067\u2068\u2069"_s;
    return name.removeIf([](QChar letter) { return marks.contains(letter); });
}

QString safeFileName(const QString& name)
{
    QString safe = withoutDirectionMarks(
        name.mid(std::max(name.lastIndexOf(u'/'), name.lastIndexOf(u'\\')) + 1));
    safe.removeIf([](QChar letter) { return letter.category() == QChar::Other_Control; });
    safe = safe.trimmed();
    return safe.isEmpty() || safe == u"."_s || safe == u".."_s ? u"file"_s : safe;
}

// Takes letters away before the extension or, where that is all there is, at its end.
static QString shortened(QString name, qsizetype longest)
{
    const auto dot = name.lastIndexOf(u'.');
    const bool hasExtension = dot > 0 && name.size() - dot <= 20;
    for (auto end = hasExtension ? dot : name.size(); name.toUtf8().size() > longest;) {
        const int letter = name[end - 1].isLowSurrogate() ? 2 : 1;
        end -= letter;
        name.remove(end, letter);
    }
    return name;
}

QString numberedFileName(const QString& safeName, int number)
{
    const QString mark = number == 0 ? QString() : u" (%1)"_s.arg(number);
    QString name = shortened(safeName, longestName - mark.size());
    const auto dot = name.indexOf(u'.', 1);
    return name.insert(dot < 0 ? name.size() : dot, mark);
}
