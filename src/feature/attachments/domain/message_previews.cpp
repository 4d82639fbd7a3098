/*
 * Sorts the previews of a message into pictures, files, and at most one card or row for a page,
 * and decides whether they replace the text. arrangePreviews() drops the states that canShow()
 * rejects and passes the others to add() in the order of rankOf(). That order matters, because
 * add() keeps only the first card and the first row. Nothing is stored between calls, so the
 * result depends only on the arguments.
 */
#include "feature/attachments/domain/message_previews.h"

#include "feature/conversations/domain/attachment_links.h"

#include <QRegularExpression>

#include <algorithm>

using Kind = PeekState::Kind;

QSizeF ShownAttachment::tileSize(qreal maxWidth) const
{
    static constexpr QSizeF minSize(200, 60);
    // A `maxWidth` below 200 still gives 200, so the lower limit wins in a narrow window.
    const QSizeF maxSize(std::clamp(maxWidth, minSize.width(), 510.0), 315);
    QSizeF size = pictureSize.isEmpty() ? minSize : QSizeF(pictureSize);
    if (size.width() > maxSize.width() || size.height() > maxSize.height())
        size.scale(maxSize, Qt::KeepAspectRatio);
    // Enlarging can exceed the maximum again, which the last line cuts off. A picture of 100 x 400
    // is first scaled to 78.75 x 315, then to 200 x 800, and its tile is 200 x 315.
    if (size.width() < minSize.width() || size.height() < minSize.height())
        size.scale(minSize, Qt::KeepAspectRatioByExpanding);
    return size.boundedTo(maxSize);
}

// Whether the preview service knows nothing about the page except its link.
static bool isPlainLink(const Peek& peek)
{
    // A dot in the file name or a direct download link points to a file, which belongs in the list
    // of files.
    return !peek.link.isEmpty() && !peek.host.isEmpty() && !peek.fileName.contains(u'.')
        && peek.title.isEmpty() && peek.directDownloadLink.isEmpty();
}

static bool isPage(const PeekState& state)
{
    switch (state.peek.type) {
    case PeekType::link:
    case PeekType::video:
        return true;
    case PeekType::unknown:
        return state.kind == Kind::fallback || isPlainLink(state.peek);
    default:
        return false;
    }
}

static bool canShow(const PeekState& state, bool isLate)
{
    switch (state.kind) {
    case Kind::loading:
    case Kind::lost:
        return false;
    case Kind::described: // shown without its picture if that loads slowly
        return isLate;
    default:
        return true;
    }
}

static QString fileTypeOf(const QString& fileName)
{
    const qsizetype dot = fileName.lastIndexOf(u'.');
    // "report.pdf" gives "PDF". "report." gives nothing, and neither does an ending that has only
    // the general binary type.
    const bool isKnown = dot >= 0 && dot < fileName.size() - 1
        && mimeTypeOfName(fileName) != u"application/octet-stream";
    return isKnown ? fileName.mid(dot + 1).toUpper() : QString();
}

static bool containsOnlyLinks(const QString& text, const QList<MessageAttachment>& attachments)
{
    static const QRegularExpression word(QStringLiteral("\\S+"));
    for (auto words = word.globalMatch(text); words.hasNext();) {
        // A word must equal a link exactly, so a comma right after a link counts as text. An empty
        // text passes.
        if (std::ranges::find(attachments, words.next().captured(), &MessageAttachment::content)
            == attachments.end())
            return false;
    }
    return true;
}

// Lower ranks come first: known types, then unknown types, then failures.
static int rankOf(const PeekState& state)
{
    if (state.kind == Kind::fallback)
        return 2;
    return state.peek.type == PeekType::unknown ? 1 : 0;
}

static void add(MessagePreviews& shown, const PeekState& state)
{
    const ShownAttachment preview{state.peek, state.pictureSize, fileTypeOf(state.peek.fileName)};
    if (isPage(state)) {
        const bool hasPicture = !state.pictureSize.isEmpty();
        // std::exchange() sets the flag and returns its old value, so later pages with a picture
        // are dropped. The order of the conditions keeps the flag unset for pages without one.
        if (hasPicture && !std::exchange(shown.hasCard, true))
            shown.card = preview;
        if (!hasPicture && !std::exchange(shown.hasRow, true))
            shown.row = preview;
        return;
    }
    // An image whose picture is still loading or has failed is listed as a file.
    const bool isPicture = state.peek.type == PeekType::image && state.kind == Kind::loaded;
    auto& tiles = isPicture ? shown.pictures : shown.files;
    // A link that is attached twice gives equal previews and is shown once.
    if (!tiles.contains(preview))
        tiles.append(preview);
}

MessagePreviews arrangePreviews(const QString& text, const QList<MessageAttachment>& attachments,
    const QHash<QString, PeekState>& states, bool isLate)
{
    std::vector<PeekState> known;
    for (const MessageAttachment& attachment : attachments) {
        // An attachment without an entry gets the default state `loading`, which canShow()
        // rejects.
        const PeekState state = states.value(attachment.content);
        if (canShow(state, isLate))
            known.push_back(state);
    }
    const bool isComplete = std::ssize(known) == attachments.size();

    MessagePreviews shown;
    // Within a rank, the attachments keep their order: ranks 1, 0, 2, 0 give the second, fourth,
    // first and third.
    for (const int rank : {0, 1, 2}) {
        for (const PeekState& state : known) {
            if (rankOf(state) == rank)
                add(shown, state);
        }
    }
    // The row is also emptied, because the comparison of MessagePreviews includes it even if
    // `hasRow` is false.
    if (shown.hasCard && std::exchange(shown.hasRow, false))
        shown.row = {};
    // With one of two links loaded, the text is hidden at first, but shown once loading is late,
    // so that the other link stays visible.
    shown.replacesText = !attachments.isEmpty() && !shown.hasCard && !shown.hasRow
        && (isComplete || !isLate) && containsOnlyLinks(text, attachments);
    return shown;
}
