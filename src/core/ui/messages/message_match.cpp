/*
 * Finds the first match of a search in a message and prepares the text around it for display.
 * findInMessage() cuts out this text and makes the match relative to it, parts() parses it and
 * splits it at the edges of the match, and withShortBeginning() can then shorten what comes before
 * the mark.
 */
#include "core/ui/messages/message_match.h"

#include <algorithm>
#include <array>

using namespace Qt::StringLiterals;

// Searches in pieces, so that a match near the beginning of a very long message is found quickly.
static std::optional<TextRange> firstMatch(const QString& message, const SearchableText& pattern)
{
    static constexpr qsizetype piece = 10'000;
    // Each piece reaches into the next one, so that a match across their border is found whole.
    // With a folded pattern of 5 characters, the pieces cover 0 to 10,040, 10,000 to 20,040 and so
    // on.
    const qsizetype overlap = 8 * pattern.folded().size(); // accents can make a match longer
    for (qsizetype start = 0; start < message.size(); start += piece) {
        if (const auto found = SearchableText(message.mid(start, piece + overlap)).find(pattern))
            return TextRange{start + found->start, found->length};
    }
    return std::nullopt;
}

std::optional<MessageMatch> findInMessage(const QString& message, const QString& pattern)
{
    static constexpr qsizetype maxSide = 500; // characters; more than a preview shows
    const auto found = firstMatch(message, SearchableText(pattern.trimmed()));
    if (!found)
        return std::nullopt;
    // A match of 5 characters at 700 gives a text that begins at 200, has 1,005 characters and
    // contains the match at 500. For a match at 20, the text begins at 0.
    const qsizetype start = std::max<qsizetype>(0, found->start - maxSide);
    MessageMatch match{message.mid(start, found->start - start + found->length + maxSide),
        {found->start - start, found->length}};
    // Replaces one character by one, so that the position of the match stays right.
    for (QChar& letter : match.text) {
        if (letter.category() == QChar::Other_Control || letter == QChar::LineSeparator
            || letter == QChar::ParagraphSeparator)
            letter = u' ';
    }
    return match;
}

static bool hasAddress(const QString& text)
{
    static const std::array schemes{u"http://"_s, u"https://"_s, u"ftp://"_s, u"ftps://"_s};
    return std::ranges::any_of(
        schemes, [&](const QString& scheme) { return text.contains(scheme); });
}

std::vector<MessageTextPart> MessageMatch::parts() const
{
    std::vector<MessageTextPart> result;
    qsizetype start = 0;
    // A text with such an address stays a single part, so codes of emoticons in it are shown as
    // written.
    const auto all = hasAddress(text) ? std::vector<MessageTextPart>{{text}}
                                      : parseMessageText(text, MessageLinks::ignored);
    for (const MessageTextPart& part : all) {
        const qsizetype end = start + part.text.size();
        // If a part covers 10 to 20 and the match 15 to 25, this gives 15 to 20, and the next part
        // marks 20 to 25. For a part outside the match both values are equal, so nothing is
        // marked.
        const qsizetype markStart = std::clamp(match.start, start, end);
        const qsizetype markEnd = std::clamp(match.start + match.length, start, end);
        const auto add = [&](qsizetype from, qsizetype to, bool isMarked) {
            if (from < to)
                result.push_back({.text = QStringView(text).sliced(from, to - from),
                    .emoticon = part.emoticon,
                    .isMarked = isMarked});
        };
        if (part.emoticon) {
            add(start, end, markStart < markEnd);
        } else {
            add(start, markStart, false);
            add(markStart, markEnd, true);
            add(markEnd, end, false);
        }
        start = end;
    }
    return result;
}

std::vector<MessageTextPart> withShortBeginning(
    std::vector<MessageTextPart> parts, qsizetype length)
{
    // Goes back from the mark while whole parts fit. With "abcdef", the emoticon ":)", a mark and
    // a length of 5, the emoticon fits and leaves 3, so "abcdef" becomes "def". If everything
    // fits, the parts are returned unchanged.
    auto first = std::ranges::find(parts, true, &MessageTextPart::isMarked);
    while (first != parts.begin() && std::prev(first)->text.size() <= length)
        length -= (--first)->text.size();
    if (first == parts.begin())
        return parts;
    // An emoticon that doesn't fit is dropped, because its code can't be cut.
    if (MessageTextPart& cut = *std::prev(first); !cut.emoticon && length > 0) {
        cut.text = cut.text.last(length);
        // The cut can fall into a surrogate pair. The remaining half is dropped, too.
        if (cut.text.front().isLowSurrogate())
            cut.text = cut.text.sliced(1);
        --first;
    }
    parts.erase(parts.begin(), first);
    parts.insert(parts.begin(), {u"..."});
    return parts;
}
