#include "core/ui/editing/joined_emojis.h"

#include <QFontInfo>
#include <QSyntaxHighlighter>
#include <QTextBoundaryFinder>

#include <unicode/uchar.h>

static constexpr char16_t key = 0x20e3;

static bool isJoiner(QChar sign)
{
    static constexpr char16_t joiner = 0x200d;
    static constexpr char16_t asPicture = 0xfe0f;
    return sign == joiner || sign == asPicture || sign == key;
}

// Letters can be joined, too, such as those of Hindi.
static bool holdsEmoji(QStringView cluster)
{
    return std::ranges::any_of(cluster.toUcs4(), [](uint sign) {
        return sign == key || u_hasBinaryProperty(UChar32(sign), UCHAR_EXTENDED_PICTOGRAPHIC);
    });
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
        if (holdsEmoji(QStringView(text).sliced(start, end - start)))
            found.push_back({start, end - start});
        at = std::find_if(text.begin() + end, text.end(), isJoiner);
    }
    return found;
}

QTextCharFormat formatOfJoinedEmojis()
{
    // The desktop's. Under this general name Qt would look for one that has the letters before,
    // too.
    static const QString family = QFontInfo(QFont(QStringLiteral("emoji"))).family();
    QTextCharFormat format;
    format.setFontFamilies(QStringList{family});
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
