/*
 * Writes messages into text documents and reads them back. show(), showBeginning() and showMatch()
 * split a message into parts, and fill() replaces the contents of the document with them. An
 * emoticon becomes a picture that takes one position in the document and carries its code as
 * alternative text. written() uses this to translate a selection back into message text, and
 * recognizes the link that show() adds to a cut message.
 */
#include "core/ui/messages/message_texts.h"

#include "core/di/service_container.h"
#include "core/platform/desktop/external_url_opener.h"
#include "core/ui/editing/joined_emojis.h"
#include "core/ui/messages/message_match.h"
#include "core/ui/messages/table_columns.h"
#include "core/ui/theme/icon_pictures.h"

#include <QFontMetricsF>
#include <QGuiApplication>
#include <QPainter>
#include <QQmlEngine>
#include <QTextBlock>
#include <QTextCursor>
#include <QTextDocument>
#include <QTextImageFormat>

using namespace Qt::StringLiterals;

static const auto moreLink = u"more:"_s; // no link in a message has this address
static constexpr QColor markColor(255, 228, 51);

MessageTexts* MessageTexts::create(QQmlEngine* engine, QJSEngine*)
{
    // The pictures are painted by the IconPictures singleton of the same engine.
    return new MessageTexts(
        engine->singletonInstance<IconPictures*>(qmlTypeId("Orvo.Ui", 1, 0, "IconPictures")));
}

void MessageTexts::insertPicture(QTextCursor& cursor, const MessageTextPart& part, qreal size)
{
    const Emoticon& emoticon = *part.emoticon;
    const int pixels = qCeil(size * qGuiApp->devicePixelRatio());
    // The name is also the key of the cache, so it contains everything that changes the image. A
    // size of 20 at a pixel ratio of 1.5 gives 30 pixels and a name that ends in "/30", or
    // "/30/marked" in a match.
    QString name = u"emoticon:%1/%2"_s.arg(emoticon.name).arg(pixels);
    if (part.isMarked)
        name += u"/marked"_s;
    // Inserts a null image if the name is new, so each variant is painted once and then reused.
    QImage& picture = m_pictures[name];
    if (picture.isNull()) {
        picture = m_icons->paint(emoticon.resource(), {pixels, pixels});
        if (part.isMarked) {
            QPainter painter(&picture);
            // Paints behind the existing picture, so the color shows only where the picture is
            // transparent.
            painter.setCompositionMode(QPainter::CompositionMode_DestinationOver);
            painter.fillRect(picture.rect(), markColor);
        }
    }
    // A document looks up images among its own resources, so this is needed even if the picture
    // comes from the cache.
    cursor.document()->addResource(QTextDocument::ImageResource, QUrl(name), picture);

    QTextImageFormat format;
    format.setName(name);
    // The size in the text is independent of the pixel ratio, while the image has enough pixels to
    // be sharp on a scaled screen.
    format.setWidth(size);
    format.setHeight(size);
    format.setVerticalAlignment(QTextCharFormat::AlignMiddle);
    // written() reads the code from here.
    format.setProperty(QTextFormat::ImageAltText, emoticon.code.toString());
    cursor.insertImage(format);
}

static QTextCharFormat formatOf(const MessageTextPart& part)
{
    QTextCharFormat format;
    if (part.isMarked) {
        format.setBackground(markColor);
        // The mark has the same color in every theme, so the text on it needs a fixed color, too.
        format.setForeground(Qt::black);
    }
    if (!part.link.isEmpty()) {
        format.setAnchor(true);
        format.setAnchorHref(part.link);
        format.setFontUnderline(true);
    }
    return format;
}

static void insertWithEmojis(
    QTextCursor& cursor, const QString& text, const QTextCharFormat& format)
{
    // The end of the text inserted so far. The ranges must be in ascending order and must not
    // overlap.
    qsizetype done = 0;
    for (const TextRange& emoji : joinedEmojis(text)) {
        cursor.insertText(text.sliced(done, emoji.start - done), format);
        QTextCharFormat joined = format;
        // Merged into a copy of the format, so that an emoji in a link or a match keeps its other
        // properties.
        joined.merge(formatOfJoinedEmojis());
        cursor.insertText(text.sliced(emoji.start, emoji.length), joined);
        done = emoji.start + emoji.length;
    }
    cursor.insertText(text.sliced(done), format);
}

// Copied texts contain object replacement characters in place of pictures. Qt hides such a
// character and the text around it that has the same format, so it gets a format of its own.
static void insertPlainText(QTextCursor& cursor, const QString& text, const QTextCharFormat& format)
{
    QTextCharFormat hidden = format;
    // The value has no meaning. It only makes this format differ from `format`.
    hidden.setProperty(QTextFormat::UserProperty, true);
    const QStringList pieces = text.split(QChar::ObjectReplacementCharacter);
    for (const QString& piece : pieces) {
        // There is one piece more than there are such characters, so one is inserted before each
        // piece except the first. The text keeps its length.
        if (&piece != &pieces.first())
            cursor.insertText(QString(QChar::ObjectReplacementCharacter), hidden);
        insertWithEmojis(cursor, piece, format);
    }
}

void MessageTexts::fill(
    QTextDocument& document, const std::vector<MessageTextPart>& parts, const TextStyle& style)
{
    // Otherwise the document would keep the replaced contents in its undo history.
    document.setUndoRedoEnabled(false);
    QTextCursor cursor(&document);
    cursor.beginEditBlock();
    cursor.select(QTextCursor::Document);
    cursor.removeSelectedText();
    QTextBlockFormat lines;
    // The pictures are larger than the font. With a fixed height, lines that contain them are as
    // high as the others.
    lines.setLineHeight(style.lineHeight(), QTextBlockFormat::FixedHeight);
    // Set while the document is empty. The blocks that line breaks in the inserted text create
    // take over this format.
    cursor.setBlockFormat(lines);
    for (const MessageTextPart& part : parts) {
        if (part.emoticon)
            insertPicture(cursor, part, style.font().pixelSize() + 4);
        else
            insertPlainText(cursor, part.text.toString(), formatOf(part));
    }
    cursor.endEditBlock();
}

// How much it costs to show a character, compared with a plain letter. A line break creates a line,
// an emoji is a picture, and Qt places each tab separately.
static constexpr int costOf(QChar letter)
{
    static constexpr char16_t asPicture = 0xfe0f; // shows the character before it as an emoji
    if (letter == u'\n')
        return 20;
    if (letter == u'\t')
        return 10;
    if (letter.isHighSurrogate() || letter == asPicture)
        return 50;
    // A surrogate pair is paid for at its first half. As the second half is free, endOfBeginning()
    // can't cut between them.
    return letter.isLowSurrogate() ? 0 : 1;
}

// Returns where to cut the message so that its beginning costs at most as much as `length` plain
// letters.
static qsizetype endOfBeginning(const QString& message, int length)
{
    // A length of 100 allows 100 letters, 5 line breaks or 2 emojis that are surrogate pairs. The
    // character that exceeds the budget is the first one left out.
    for (qsizetype i = 0; i < message.size(); ++i) {
        length -= costOf(message[i]);
        if (length < 0)
            return i;
    }
    return message.size();
}

// The parts up to `end`. Leaves out a link that continues after `end`, because a cut link would
// open another address.
static std::vector<MessageTextPart> beginningOf(const QString& message, qsizetype end)
{
    static constexpr qsizetype maxLinkLength = 4'000; // longer links are cut like other text
    std::vector<MessageTextPart> beginning;
    // Parses more than is shown, so that a link or code that crosses `end` is recognized in full.
    // Parsing only up to `end` would yield a shorter link that looks complete.
    const QStringView seen
        = QStringView(message).first(std::min(end + maxLinkLength, message.size()));
    for (MessageTextPart& part : parseMessageText(seen)) {
        // How much of the part lies before `end`. If `end` is 100, a part at 90 to 130 has a rest
        // of 10: plain text is cut to 10 characters, and a link is left out.
        const qsizetype rest = end - (part.text.data() - seen.data());
        if (rest <= 0)
            break;
        if (part.text.size() > rest) {
            const bool isWhole = part.emoticon
                || !part.link.isEmpty(); // emoticons and links are shown as a whole or not at all
            if (isWhole && part.text.size() <= maxLinkLength)
                break;
            // Creates a plain part, so an overlong link loses its address when it is cut.
            part = {part.text.first(rest)};
        }
        beginning.push_back(std::move(part));
    }
    return beginning;
}

// Replaces each Windows line end by one character, as documents do. Positions in the message and in
// the document are then equal.
static QString withPlainLineEnds(QString message)
{
    return message.replace(u"\r\n"_s, u"\n"_s);
}

void MessageTexts::show(const QString& message, int length, const QString& moreLabel,
    const TextStyle& style, QQuickTextDocument* document)
{
    const QString text = withPlainLineEnds(message);
    const qsizetype end = endOfBeginning(text, length);
    // The parts point into `text` and `moreLabel`, which must exist until fill() has copied them.
    auto parts = beginningOf(text, end);
    // Both parts have the same address. written() takes the first character with this address as
    // the end of the shown message.
    if (end < text.size()) {
        parts.push_back({u"\u2026 ", nullptr, moreLink});
        parts.push_back({moreLabel, nullptr, moreLink});
    }
    fill(*document->textDocument(), parts, style);
}

// The leading `::` calls the free function. Without it, the name would refer to this method.
void MessageTexts::alignColumns(qreal availableWidth, QQuickTextDocument* document)
{
    ::alignColumns(*document->textDocument(), availableWidth);
}

QString MessageTexts::written(
    int start, int end, const QString& message, QQuickTextDocument* document) const
{
    QTextCursor cursor(document->textDocument());
    cursor.movePosition(QTextCursor::End);
    // The label is the last text in a cut message, so a selection up to the end includes all of
    // it.
    const bool isUpToEnd = end == cursor.position();
    cursor.setPosition(start);
    cursor.setPosition(end, QTextCursor::KeepAnchor);
    QString result;
    // The selected text has one character per document position, so `start` moves along with it. A
    // cursor has the format of the character before it, which is why `start` is increased first.
    for (const QChar letter : cursor.selectedText()) {
        ++start;
        cursor.setPosition(start);
        if (cursor.charFormat().anchorHref() == moreLink) {
            // The text before the link, translated back, tells how much of the message is already
            // shown. Ten positions with one ":)" picture stand for 11 characters, so the rest
            // begins at 11. The inner call ends before the link and therefore doesn't get here
            // again. `message` must be the one that show() was given.
            if (isUpToEnd)
                result += withPlainLineEnds(message).sliced(
                    written(0, start - 1, message, document).size());
            break;
        }
        // Qt returns this separator where a new block begins.
        if (letter == QChar::ParagraphSeparator)
            result += u'\n';
        else if (letter == QChar::ObjectReplacementCharacter && cursor.charFormat().isImageFormat())
            result += cursor.charFormat().stringProperty(QTextFormat::ImageAltText);
        else
            result += letter;
    }
    return result;
}

QString MessageTexts::linkAt(int position, QQuickTextDocument* document) const
{
    // A cursor has the format of the character before it.
    QTextCursor cursor(document->textDocument());
    cursor.setPosition(position);
    const QString before = cursor.charFormat().anchorHref();
    cursor.movePosition(QTextCursor::Right);
    // For a link from 5 to 10, position 10 finds it through the character before and position 5
    // through the one after. At the end of the document the cursor doesn't move, so the format
    // stays the same.
    return before.isEmpty() ? cursor.charFormat().anchorHref() : before;
}

static const auto dots = u"\u2026"_s;

// The position up to which the text fits into `lineCount` lines.
static int endOfLines(int lineCount, const QTextDocument& document)
{
    // Looks at the first block only, so the text must not contain line breaks. showBeginning() and
    // findInMessage() replace those of the message by spaces.
    const QTextLayout& text = *document.firstBlock().layout();
    if (text.lineCount() <= lineCount)
        return document.characterCount();
    const QTextLine line = text.lineAt(lineCount - 1);
    // Leaves room for the dots. In a line of 200 with dots of 12, the text is cut at 188, or at
    // its own end if wrapping made it shorter.
    const qreal availableWidth
        = line.width() - QFontMetricsF(document.defaultFont()).horizontalAdvance(dots);
    return line.xToCursor(
        std::min(availableWidth, line.naturalTextWidth()), QTextLine::CursorOnCharacter);
}

static void elideAfter(int lineCount, QTextDocument& document)
{
    const int end = endOfLines(lineCount, document);
    if (end == document.characterCount())
        return;
    QTextCursor rest(&document);
    rest.setPosition(end);
    rest.movePosition(QTextCursor::End, QTextCursor::KeepAnchor);
    // Replaces the selected rest. The empty format keeps the dots from looking like a part of a
    // match.
    rest.insertText(dots, {});
}

void MessageTexts::showBeginning(const QString& label, const QString& message,
    const TextStyle& style, QQuickTextDocument* document, int lines)
{
    // In characters; more than a preview shows.
    static constexpr int maxLength = 500;
    // The cut can split a surrogate pair. parseMessageText() handles a half at the end.
    const QString beginning = message.left(maxLength).simplified();
    std::vector<MessageTextPart> parts = parseMessageText(beginning, MessageLinks::ignored);
    parts.insert(parts.begin(), {label});
    fill(*document->textDocument(), parts, style);
    elideAfter(lines, *document->textDocument());
}

static int endOfMark(const std::vector<MessageTextPart>& parts)
{
    int position = 0;
    int end = 0;
    for (const MessageTextPart& part : parts) {
        // A picture takes one position, whatever the length of its code. A label of 6 characters,
        // an emoticon and a marked text of 4 give 11. Without a mark the result is 0.
        position += part.emoticon ? 1 : int(part.text.size());
        if (part.isMarked)
            end = position;
    }
    return end;
}

void MessageTexts::showMatch(const QString& label, const QString& message, const QString& pattern,
    const TextStyle& style, QQuickTextDocument* document, int lines)
{
    static constexpr qsizetype shortBeginning = 50;
    const auto found = findInMessage(message, pattern);
    if (!found)
        return showBeginning(label, message, style, document, lines);
    QTextDocument& text = *document->textDocument();
    auto parts = found->parts();
    const auto show = [&] {
        // The label goes into a copy, so that withShortBeginning() shortens only the message and
        // never the label.
        auto labelled = parts;
        labelled.insert(labelled.begin(), {label});
        fill(text, labelled, style);
        // Whether the match fits is known only after the text is laid out, so the document is
        // filled before it is measured.
        return endOfMark(labelled) <= endOfLines(lines, text);
    };
    if (!show()) {
        parts = withShortBeginning(std::move(parts), shortBeginning);
        // The result doesn't matter here. If the match still doesn't fit, elideAfter() cuts it.
        show();
    }
    elideAfter(lines, text);
}

bool MessageTexts::openLink(const QString& link) const
{
    if (link == moreLink)
        return false;
    const QUrl address(link);
    services().resolve<ExternalUrlOpener>()->openExternalUrl(
        address.scheme().isEmpty() ? QUrl(u"https://"_s + link) : address); // for "www.orvo.pl"
    return true;
}
