#include "core/text/text_search.h"

#include <QHash>

#include <unicode/utrans.h>

#include <algorithm>
#include <memory>
#include <ranges>
#include <stdexcept>
#include <vector>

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
    buffer.resize(buffer.size() * 8 + 16); // a letter becomes a few characters at most
    auto length = int32_t(text.size());
    int32_t limit = length;
    UErrorCode error = U_ZERO_ERROR;
    utrans_transUChars(
        transliterator.get(), buffer.data(), &length, int32_t(buffer.size()), 0, &limit, &error);
    return U_FAILURE(error) ? text.toLower() : QString::fromUtf16(buffer.data(), length);
}

static QString foldedUncommonLetter(char32_t letter)
{
    // A combining mark is the accent of the letter before it.
    if (QChar::category(letter) == QChar::Mark_NonSpacing)
        return {};
    // Unicode decomposes most letters into a base letter and an accent, but not "ł". It is handled
    // here, because the transliterator for the remaining letters loads a megabyte of tables.
    if (letter == U'ł' || letter == U'Ł')
        return QStringLiteral("l");
    const QString parts = QString::fromUcs4(&letter, 1).normalized(QString::NormalizationForm_D);
    if (parts.size() > 1 && parts[0] < QChar(0x80))
        return parts[0].toLower();
    return transliterated(QString::fromUcs4(&letter, 1));
}

// The result may be several letters, or empty.
static const QString& foldedLetter(char32_t letter)
{
    thread_local QHash<char32_t, QString> known;
    auto found = known.constFind(letter);
    if (found == known.constEnd())
        found = known.insert(letter, foldedUncommonLetter(letter));
    return *found;
}

// The code point at this index, which may be a surrogate pair.
static char32_t letterAt(const QString& text, qsizetype at)
{
    const bool isPair
        = at + 1 < text.size() && text[at].isHighSurrogate() && text[at + 1].isLowSurrogate();
    return isPair ? QChar::surrogateToUcs4(text[at], text[at + 1]) : text[at].unicode();
}

namespace {

// The original letter of a folded character.
struct Origin {
    qsizetype start = 0;
    qsizetype length = 0;
    char32_t letter = 0; // in lower case, with its accent
    bool isAccented = false;
};

struct Folding {
    explicit Folding(const QString& text)
    {
        folded.reserve(text.size());
        origins.reserve(size_t(text.size()));
        qsizetype length = 0;
        for (qsizetype start = 0; start < text.size(); start += length) {
            const char32_t letter = letterAt(text, start);
            length = QChar::requiresSurrogates(letter) ? 2 : 1;
            const char32_t lower = QChar::toLower(letter);
            if (letter < 0x80) {
                folded += QChar(char16_t(lower));
                origins.push_back({start, length, lower, false});
                continue;
            }
            const QString& letters = foldedLetter(letter);
            if (letters.isEmpty() && !origins.empty()) {
                origins.back().length += length;
                origins.back().isAccented = true;
                continue;
            }
            folded += letters;
            origins.insert(origins.end(), size_t(letters.size()),
                Origin{start, length, lower, letters != QStringView(QChar::fromUcs4(lower))});
        }
    }

    QString folded;
    std::vector<Origin> origins;
};

} // namespace

QString foldedText(const QString& text)
{
    return Folding(text).folded;
}

SearchableText::SearchableText(const QString& text)
    : m_text(text)
{
    Folding folding(text);
    m_folded = std::move(folding.folded);
    m_isAccented = std::ranges::any_of(folding.origins, &Origin::isAccented);
}

bool SearchableText::contains(const SearchableText& pattern) const
{
    return pattern.m_isAccented
        ? find(pattern).has_value()
        : !pattern.m_folded.isEmpty() && m_folded.contains(pattern.m_folded);
}

std::optional<TextRange> SearchableText::find(const SearchableText& pattern) const
{
    const qsizetype length = pattern.m_folded.size();
    qsizetype at = length == 0 ? -1 : m_folded.indexOf(pattern.m_folded);
    if (at < 0)
        return std::nullopt;
    const std::vector<Origin> origins = Folding(m_text).origins;
    const std::vector<Origin> wanted = Folding(pattern.m_text).origins;
    const auto isSame = [&](qsizetype i) {
        const Origin& letter = wanted[size_t(i)];
        return !letter.isAccented || origins[size_t(at + i)].letter == letter.letter;
    };
    for (; at >= 0; at = m_folded.indexOf(pattern.m_folded, at + 1)) {
        if (!std::ranges::all_of(std::views::iota(0, length), isSame))
            continue;
        const Origin& last = origins[size_t(at + length - 1)];
        const qsizetype start = origins[size_t(at)].start;
        return TextRange{start, last.start + last.length - start};
    }
    return std::nullopt;
}
