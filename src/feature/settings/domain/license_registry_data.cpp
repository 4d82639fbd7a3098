/*
 * Turns the text of a licence into paragraphs with an indent level. Lines are collected until a
 * blank line or the end of the text closes the paragraph. They stay views into the given text
 * until a paragraph copies them.
 */
#include "feature/settings/domain/license_registry_data.h"

#include <algorithm>

using namespace Qt::StringLiterals;

static constexpr qsizetype spacesPerIndent = 3;
static constexpr qsizetype minTitleSpaces = 12; // only titles are indented that far

static qsizetype leadingSpaces(QStringView line)
{
    const auto* const firstCharacter
        = std::ranges::find_if_not(line, [](QChar character) { return character.isSpace(); });
    return firstCharacter - line.begin();
}

static LicenseParagraph paragraphOf(const std::vector<QStringView>& lines)
{
    // The least indented line sets the margin, so deeper lines keep their extra spaces. A margin
    // of 7 gives level 2, and one of 12 or more counts as centred. `lines` must not be empty.
    const qsizetype margin = leadingSpaces(*std::ranges::min_element(lines, {}, leadingSpaces));
    QStringList rest;
    for (const QStringView line : lines)
        rest.append(line.mid(margin).toString());
    const int indent = int(margin / spacesPerIndent);
    return {rest.join(u'\n'), margin < minTitleSpaces ? indent : LicenseParagraph::centred};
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
        // In the copyright file of a package, a line with only a dot is an empty line.
        if (line.isEmpty() || line.trimmed() == u".")
            end();
        else
            lines.push_back(line);
    }
    // The last paragraph may have no empty line after it.
    end();
    return paragraphs;
}
