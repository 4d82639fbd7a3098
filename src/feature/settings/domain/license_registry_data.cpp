#include "feature/settings/domain/license_registry_data.h"

#include <algorithm>

using namespace Qt::StringLiterals;

static constexpr qsizetype blanksOfStep = 3;
static constexpr qsizetype blanksOfTitle = 12; // that far in stand only titles

static qsizetype blanksBefore(QStringView line)
{
    const auto* const letter
        = std::ranges::find_if_not(line, [](QChar character) { return character.isSpace(); });
    return letter - line.begin();
}

static LicenseParagraph paragraphOf(const std::vector<QStringView>& lines)
{
    const qsizetype margin = blanksBefore(*std::ranges::min_element(lines, {}, blanksBefore));
    QStringList rest;
    for (const QStringView line : lines)
        rest.append(line.mid(margin).toString());
    const int indent = int(margin / blanksOfStep);
    return {rest.join(u'\n'), margin < blanksOfTitle ? indent : LicenseParagraph::centred};
}

std::vector<LicenseParagraph> licenseParagraphs(const QString& text)
{
    std::vector<LicenseParagraph> paragraphs;
    std::vector<QStringView> lines;
    const auto end = [&] {
        if (!lines.empty())
            paragraphs.push_back(paragraphOf(std::exchange(lines, {})));
    };
    for (QStringView line : QStringView(text).split(u'\n')) {
        while (!line.isEmpty() && line.back().isSpace())
            line.chop(1);
        // In the terms of a package a dot stands for an empty line.
        if (line.isEmpty() || line.trimmed() == u".")
            end();
        else
            lines.push_back(line);
    }
    end();
    return paragraphs;
}
