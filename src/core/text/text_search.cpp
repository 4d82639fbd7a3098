#include "core/text/text_search.h"

#include <QHash>

#include <unicode/utrans.h>

#include <memory>
#include <stdexcept>

static QString transliterated(const QString& text)
{
    struct Close {
        void operator()(UTransliterator* transliterator) const { utrans_close(transliterator); }
    };
    thread_local const auto transliterator = [] {
        UErrorCode error = U_ZERO_ERROR;
        const std::u16string rules = u"Latin-ASCII; Lower";
        std::unique_ptr<UTransliterator, Close> opened(
            utrans_openU(rules.data(), -1, UTRANS_FORWARD, nullptr, -1, nullptr, &error));
        if (U_FAILURE(error))
            throw std::runtime_error(u_errorName(error));
        return opened;
    }();
    std::u16string buffer = text.toStdU16String();
    buffer.resize(buffer.size() * 8 + 16); // the longest replacements are a few letters
    auto length = int32_t(text.size());
    int32_t limit = length;
    UErrorCode error = U_ZERO_ERROR;
    utrans_transUChars(
        transliterator.get(), buffer.data(), &length, int32_t(buffer.size()), 0, &limit, &error);
    return U_FAILURE(error) ? text.toLower() : QString::fromUtf16(buffer.data(), length);
}

// May be several letters, or none.
static QString foldedLetter(char32_t letter)
{
    if (letter < 0x80)
        return QString(QChar(char16_t(letter)).toLower());
    thread_local QHash<char32_t, QString> known;
    const auto found = known.constFind(letter);
    if (found != known.constEnd())
        return *found;
    // A combining mark is an accent of the letter before it.
    const bool isMark = QChar::category(letter) == QChar::Mark_NonSpacing;
    const QString folded = isMark ? QString() : transliterated(QString::fromUcs4(&letter, 1));
    return *known.insert(letter, folded);
}

// The letter at this place, which may take two characters.
static char32_t letterAt(const QString& text, qsizetype at)
{
    const bool isPair
        = at + 1 < text.size() && text[at].isHighSurrogate() && text[at + 1].isLowSurrogate();
    return isPair ? QChar::surrogateToUcs4(text[at], text[at + 1]) : text[at].unicode();
}

QString foldedText(const QString& text)
{
    return SearchableText(text).folded();
}

SearchableText::SearchableText(const QString& text)
{
    m_folded.reserve(text.size());
    m_origins.reserve(size_t(text.size()));
    int length = 0;
    for (qsizetype start = 0; start < text.size(); start += length) {
        const char32_t letter = letterAt(text, start);
        length = QChar::requiresSurrogates(letter) ? 2 : 1;
        const QString folded = foldedLetter(letter);
        if (folded.isEmpty() && !m_origins.empty()) {
            m_origins.back().length += length;
            m_origins.back().isAccented = true;
            continue;
        }
        const char32_t lower = QChar::toLower(letter);
        const bool isAccented = folded != QString::fromUcs4(&lower, 1);
        m_folded += folded;
        m_origins.insert(
            m_origins.end(), size_t(folded.size()), Origin{int(start), length, lower, isAccented});
    }
}

std::optional<TextRange> SearchableText::find(const SearchableText& pattern, qsizetype from) const
{
    const qsizetype length = pattern.m_folded.size();
    if (length == 0)
        return std::nullopt;
    for (qsizetype at = m_folded.indexOf(pattern.m_folded); at >= 0;
        at = m_folded.indexOf(pattern.m_folded, at + 1)) {
        const auto isSame = [&](qsizetype i) {
            const Origin& wanted = pattern.m_origins[size_t(i)];
            return !wanted.isAccented || m_origins[size_t(at + i)].letter == wanted.letter;
        };
        bool isFound = m_origins[size_t(at)].start >= from;
        for (qsizetype i = 0; isFound && i < length; ++i)
            isFound = isSame(i);
        if (!isFound)
            continue;
        const Origin& last = m_origins[size_t(at + length - 1)];
        const qsizetype start = m_origins[size_t(at)].start;
        return TextRange{start, last.start + last.length - start};
    }
    return std::nullopt;
}
