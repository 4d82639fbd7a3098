/*
 * Splits a text into message parts, skips emoticons and links, and looks up the words of the
 * others. A word with apostrophes is tried as a whole first, and only if it is unknown are its
 * pieces judged separately. Results are remembered per spelling, for unknown words as well.
 */
#include "core/ui/editing/spell_checker.h"

#include "core/ui/messages/message_text_parser.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

std::vector<TextRange> SpellChecker::misspeltWords(const QString& text)
{
    // A word may contain apostrophes: "isn't".
    static const QRegularExpression joined(uR"([\p{L}\p{M}]+(?:['’][\p{L}\p{M}]+)*)"_s);
    static const QRegularExpression alone(uR"([\p{L}\p{M}]+)"_s);

    std::vector<TextRange> unknown;
    for (const MessageTextPart& part : parseMessageText(text)) {
        if (part.emoticon || !part.link.isEmpty())
            continue;
        // Works only because the part's text is a view into `text` and not a copy.
        const qsizetype start = part.text.data() - text.constData();
        for (auto words = joined.globalMatch(part.text); words.hasNext();) {
            const QRegularExpressionMatch word = words.next();
            if (isKnown(word.captured().replace(u'’', u'\'')))
                continue;
            for (auto pieces = alone.globalMatch(word.capturedView()); pieces.hasNext();) {
                const QRegularExpressionMatch piece = pieces.next();
                if (!isKnown(piece.captured())) {
                    // Adds three offsets: a part at 10, a word at 4 within it and a piece at 3
                    // within the word give 17.
                    unknown.push_back({start + word.capturedStart() + piece.capturedStart(),
                        piece.capturedLength()});
                }
            }
        }
    }
    return unknown;
}

bool SpellChecker::isKnown(const QString& word)
{
    static constexpr int maxKept = 20'000;
    const auto found = m_known.constFind(word);
    if (found != m_known.constEnd())
        return *found;
    if (m_known.size() >= maxKept)
        m_known.clear();
    // The second attempt accepts words capitalized at the start of a sentence. Names are found by
    // the first.
    const bool isKnown = m_words->spellCheckWord(word) || m_words->spellCheckWord(word.toLower());
    return *m_known.insert(word, isKnown);
}
