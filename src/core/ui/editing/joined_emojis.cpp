#include "core/ui/editing/joined_emojis.h"

#include <QSyntaxHighlighter>
#include <QTextBoundaryFinder>

static bool isJoiner(QChar sign)
{
    static constexpr char16_t joiner = 0x200d;
    static constexpr char16_t asPicture = 0xfe0f;
    static constexpr char16_t key = 0x20e3;
    return sign == joiner || sign == asPicture || sign == key;
}

std::vector<TextRange> joinedEmojis(const QString& text)
{
    std::vector<TextRange> found;
    auto at = std::ranges::find_if(text, isJoiner);
    if (at == text.end())
        return found; // as nearly all texts
    QTextBoundaryFinder letters(QTextBoundaryFinder::Grapheme, text);
    while (at != text.end()) {
        letters.setPosition(at - text.begin());
        const qsizetype start = std::max<qsizetype>(0, letters.toPreviousBoundary());
        const qsizetype end = letters.toNextBoundary();
        if (end <= at - text.begin())
            break;
        found.push_back({start, end - start});
        at = std::find_if(text.begin() + end, text.end(), isJoiner);
    }
    return found;
}

QTextCharFormat formatOfJoinedEmojis()
{
    QTextCharFormat format;
    format.setFontFamilies(
        QStringList{QStringLiteral("emoji")}); // the desktop's, whatever its name
    format.setFontStyleStrategy(QFont::NoFontMerging);
    return format;
}

namespace {

class Highlighter : public QSyntaxHighlighter {
public:
    using QSyntaxHighlighter::QSyntaxHighlighter;

protected:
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
    new Highlighter(document->textDocument()); // belongs to it
}
