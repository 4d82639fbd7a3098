/*
 * Checks the spelling of visible paragraphs and underlines the unknown words. Edits and new
 * dictionaries discard the results stored in the affected paragraphs and request a polish.
 * updatePolish() then checks visible paragraphs without a result, stores the words with them and
 * requests a repaint. paint() only reads these results, so scrolling and resizing don't repeat
 * earlier checks.
 */
#include "core/ui/editing/misspelling_marks.h"

#include "core/di/service_container.h"
#include "core/ui/l10n/spell_dictionary.h"

#include <QAbstractTextDocumentLayout>
#include <QPainter>
#include <QPainterPath>
#include <QTextBlock>

// Checking longer paragraphs would freeze the window.
static constexpr int maxLength = 20'000;

// The misspelt words of a paragraph. A paragraph without this data hasn't been checked since it
// changed.
struct Misspellings : QTextBlockUserData {
    std::vector<TextRange> words;
};

MisspellingMarks::MisspellingMarks(QQuickItem* parent)
    : QQuickPaintedItem(parent)
{
    connect(this, &MisspellingMarks::documentYChanged, this, &MisspellingMarks::polish);
    connect(this, &MisspellingMarks::widthChanged, this, &MisspellingMarks::polish);
    connect(this, &MisspellingMarks::heightChanged, this, &MisspellingMarks::polish);
}

void MisspellingMarks::setDocument(QQuickTextDocument* document)
{
    m_source = document;
    m_document = document->textDocument();
    connect(m_document, &QTextDocument::contentsChange, this,
        [this](int start, int, int added) { invalidate(start, start + added); });
}

void MisspellingMarks::invalidate(int start, int end)
{
    // The dictionary is requested only once there is text to check, so an empty editor doesn't
    // need it.
    if (!m_words && !m_document->isEmpty()) {
        m_words.emplace(); // the subscription may call this function again at once
        m_words = services().resolve<SpellDictionary>()->words().subscribe(
            [this](const std::shared_ptr<SpellDict>& words) {
                // Results of the former dictionary are no longer valid, so the whole document is
                // invalidated. Without a dictionary there is no checker, and the marks disappear.
                m_checker = words ? std::make_unique<SpellChecker>(words) : nullptr;
                invalidate(0, m_document->characterCount());
            });
    }
    // Includes a paragraph that starts exactly at `end`. If Enter splits a paragraph at position
    // 5, the range is 5 to 6 and the new paragraph starts at 6. Both halves must be checked again.
    for (QTextBlock block = m_document->findBlock(start);
        block.isValid() && block.position() <= end; block = block.next())
        block.setUserData(nullptr);
    polish();
}

std::vector<QTextBlock> MisspellingMarks::visibleBlocks() const
{
    std::vector<QTextBlock> blocks;
    const QAbstractTextDocumentLayout& layout = *m_document->documentLayout();
    for (QTextBlock block = m_document->begin(); block.isValid(); block = block.next()) {
        const QRectF place = layout.blockBoundingRect(block).translated(0, m_documentY);
        // Paragraphs follow each other downwards, so none after this one can be visible.
        if (place.top() > height())
            break;
        if (place.bottom() >= 0)
            blocks.push_back(block);
    }
    return blocks;
}

void MisspellingMarks::updatePolish()
{
    for (QTextBlock& block : visibleBlocks()) {
        if (!m_checker || block.userData())
            continue;
        auto* misspellings = new Misspellings;
        // Words after the limit get no marks. A word that the limit cuts is checked as it was cut.
        misspellings->words = m_checker->misspeltWords(block.text().left(maxLength));
        // The paragraph owns the data and deletes it when it is replaced or the paragraph is
        // removed.
        block.setUserData(misspellings);
    }
    // Needed even if nothing was checked, because marks may have moved or been discarded.
    update();
}

static void drawWave(QPainter& painter, QPointF from, qreal width)
{
    static constexpr qreal step = 2;
    QPainterPath wave(from);
    // A width of 7 gives points at x = 2, 4 and 6 with y = 2, 0 and 2. The remaining 1 stays
    // without a line.
    for (int i = 1; i * step <= width; ++i)
        wave.lineTo(from + QPointF(i * step, i % 2 * step));
    painter.drawPath(wave);
}

void MisspellingMarks::paint(QPainter* painter)
{
    painter->setRenderHint(QPainter::Antialiasing);
    painter->setPen(QPen(QColor(244, 67, 54), 1.75));
    for (const QTextBlock& block : visibleBlocks()) {
        // The cast requires that nothing else stores its own user data in this document's
        // paragraphs.
        const auto* misspellings = static_cast<const Misspellings*>(block.userData());
        for (const TextRange& word : misspellings ? misspellings->words : std::vector<TextRange>())
            mark(word, *block.layout(), *painter);
    }
}

// The word's position in the layout, which also contains the text that an input method is
// composing. Empty if the input method is composing inside the word.
static TextRange positionInLayout(const TextRange& word, const QTextLayout& paragraph)
{
    const int composedAt = paragraph.preeditAreaPosition();
    const auto composed = paragraph.preeditAreaText().size();
    // With 3 composed characters at position 10, a word from 4 to 8 stays, a word starting at 12
    // moves to 15, and a word from 8 to 12 gets no mark.
    if (composed == 0 || word.start + word.length <= composedAt)
        return word;
    return word.start < composedAt ? TextRange{} : TextRange{word.start + composed, word.length};
}

// A long word may continue in the next line.
void MisspellingMarks::mark(
    const TextRange& word, const QTextLayout& paragraph, QPainter& painter) const
{
    const TextRange place = positionInLayout(word, paragraph);
    const int end = int(place.start + place.length);
    // Draws one piece per line: a word from 10 to 18 in a line that ends at 14 gives the pieces 10
    // to 14 and 14 to 18.
    for (int start = int(place.start); start < end;) {
        const QTextLine line = paragraph.lineForTextPosition(start);
        if (!line.isValid())
            return;
        const int pieceEnd = std::min(end, line.textStart() + line.textLength());
        const qreal x = line.cursorToX(start);
        const qreal y = m_documentY + paragraph.position().y() + line.y() + line.ascent() + 2;
        if (y > 0 && y < height())
            drawWave(painter, {x, y}, line.cursorToX(pieceEnd) - x);
        // Moves on by at least one character, so that a line without further text can't cause an
        // endless loop.
        start = std::max(pieceEnd, start + 1);
    }
}
