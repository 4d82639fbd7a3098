/*
 * Finds visible characters that are joined from several code points and contain an emoji, and
 * gives them a font format of their own. A search for joining characters rules out most texts
 * cheaply. Only around a hit are the boundaries of the visible character determined and its
 * content checked. The highlighter applies the result to each paragraph that changes.
 */
#include "core/ui/editing/joined_emojis.h"

#include <QFontInfo>
#include <QSyntaxHighlighter>
#include <QTextBoundaryFinder>

#include <unicode/uchar.h>

static constexpr char16_t key = 0x20e3;

static bool isJoiner(QChar character)
{
    static constexpr char16_t joiner = 0x200d;
    static constexpr char16_t asPicture = 0xfe0f;
    return character == joiner || character == asPicture || character == key;
}

// Joined characters aren't always emojis: Hindi uses joiners, too.
static bool containsEmoji(QStringView cluster)
{
    // Many emojis are surrogate pairs, so the property can only be looked up for whole code
    // points. The key is tested separately because a digit on a key contains no pictograph.
    return std::ranges::any_of(cluster.toUcs4(), [](uint character) {
        return character == key
            || u_hasBinaryProperty(UChar32(character), UCHAR_EXTENDED_PICTOGRAPHIC);
    });
}

std::vector<TextRange> joinedEmojis(const QString& text)
{
    std::vector<TextRange> found;
    auto at = std::ranges::find_if(text, isJoiner);
    if (at == text.end())
        return found; // the case for nearly all texts
    QTextBoundaryFinder boundaries(QTextBoundaryFinder::Grapheme, text);
    while (at != text.end()) {
        // Going back from the joiner and then forward again yields both ends. For a digit on a
        // key, which has joiners at 1 and 2, this gives the range from 0 to 3.
        boundaries.setPosition(at - text.begin());
        const qsizetype start = std::max<qsizetype>(0, boundaries.toPreviousBoundary());
        const qsizetype end = boundaries.toNextBoundary();
        if (end <= at - text.begin())
            break;
        if (containsEmoji(QStringView(text).sliced(start, end - start)))
            found.push_back({start, end - start});
        // Continues behind the whole emoji, so that its further joiners don't report it again.
        at = std::find_if(text.begin() + end, text.end(), isJoiner);
    }
    return found;
}

QTextCharFormat formatOfJoinedEmojis()
{
    // The desktop's emoji font. With the general name "emoji", Qt would prefer a font that also
    // contains the preceding text.
    static const QString family = QFontInfo(QFont(QStringLiteral("emoji"))).family();
    QTextCharFormat format;
    format.setFontFamilies(QStringList{family});
    // Keeps Qt from taking single characters from other fonts, which would split the emoji again.
    format.setFontStyleStrategy(QFont::NoFontMerging);
    return format;
}

namespace {

class Highlighter : public QSyntaxHighlighter {
public:
    using QSyntaxHighlighter::QSyntaxHighlighter;

protected:
    // `text` is a single paragraph, so the positions found are relative to it, as setFormat()
    // expects. The formats affect only the layout and don't become part of the document.
    void highlightBlock(const QString& text) override
    {
        for (const TextRange& emoji : joinedEmojis(text))
            setFormat(int(emoji.start), int(emoji.length), formatOfJoinedEmojis());
    }
};

} // namespace

void JoinedEmojis::setDocument(QQuickTextDocument* document)
{
    m_document = document;
    new Highlighter(document->textDocument()); // owned by the document
}
