#include "feature/contacts/domain/contact_order.h"

#include "core/text/text_search.h"

#include <QStringList>

#include <algorithm>

static std::strong_ordering compareTexts(const QString& one, const QString& other)
{
    return QString::compare(one, other) <=> 0;
}

ContactOrder::ContactOrder(const QString& name)
    : m_written(name.trimmed().toLower())
{
    for (const QString& word : m_written.split(u' ')) {
        Word& added = m_words.emplace_back();
        added.number = word.toLongLong(&added.isNumber);
        if (!added.isNumber)
            added.folded = foldedText(word);
    }
}

std::strong_ordering ContactOrder::operator<=>(const ContactOrder& other) const
{
    const auto compareWords = [](const Word& one, const Word& another) {
        if (one.isNumber != another.isNumber)
            return one.isNumber <=> another.isNumber;
        return one.isNumber ? one.number <=> another.number
                            : compareTexts(one.folded, another.folded);
    };
    const auto order = std::lexicographical_compare_three_way(
        m_words.begin(), m_words.end(), other.m_words.begin(), other.m_words.end(), compareWords);
    return order != nullptr ? order : compareTexts(m_written, other.m_written);
}
