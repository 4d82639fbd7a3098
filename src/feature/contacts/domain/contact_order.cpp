/*
 * Splits a name into lower-case words once, so that sorting can compare the prepared words one by
 * one.
 */
#include "feature/contacts/domain/contact_order.h"

#include "core/text/text_search.h"

#include <QStringList>

static std::strong_ordering compareTexts(const QString& one, const QString& other)
{
    return QString::compare(one, other) <=> 0;
}

ContactOrder::ContactOrder(const QString& name)
{
    // Two spaces in a row give an empty word, which counts as text.
    for (const QString& word : name.trimmed().toLower().split(u' ')) {
        Word& added = m_words.emplace_back();
        added.number = word.toLongLong(&added.isNumber);
        if (!added.isNumber) {
            added.folded = foldedText(word);
            added.written = word;
        }
    }
}

std::strong_ordering ContactOrder::Word::operator<=>(const Word& other) const
{
    // False sorts before true, so text comes before numbers.
    if (isNumber != other.isNumber)
        return isNumber <=> other.isNumber;
    // Compared by value: 9 comes before 10.
    if (isNumber)
        return number <=> other.number;
    const auto order = compareTexts(folded, other.folded);
    // The written form decides only between words that fold to the same text.
    return order != nullptr ? order : compareTexts(written, other.written);
}

std::strong_ordering ContactOrder::operator<=>(const ContactOrder& other) const
{
    // Compares word by word; if one name is the beginning of the other, the shorter comes first.
    return m_words <=> other.m_words;
}
