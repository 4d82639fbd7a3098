/*
 * Reads and edits the document behind an editor through text cursors, one to copy a range and
 * others to delete characters.
 */
#include "core/ui/editing/written_text.h"

#include <QTextCursor>
#include <QTextDocument>

QString WrittenText::between(int start, int end, QQuickTextDocument* document)
{
    QTextCursor cursor(document->textDocument());
    cursor.setPosition(start);
    cursor.setPosition(end, QTextCursor::KeepAnchor);
    // selectedText() separates paragraphs with U+2029 and lines within a paragraph with U+2028, so
    // both become \n here.
    return cursor.selectedText()
        .replace(QChar::ParagraphSeparator, u'\n')
        .replace(QChar::LineSeparator, u'\n');
}

void WrittenText::removeObjects(QQuickTextDocument* document)
{
    static const QString object(QChar::ObjectReplacementCharacter);
    const QTextDocument& text = *document->textDocument();
    QTextCursor found = text.find(object);
    // Without a match no edit block is opened, and the undo history stays as it is.
    if (found.isNull())
        return;
    QTextCursor edit(found);
    edit.joinPreviousEditBlock(); // so that one undo reverts both edits
    // Each search goes on from the place of the last removal, so that two such characters in a row
    // are both found.
    for (; !found.isNull(); found = text.find(object, found))
        found.removeSelectedText();
    edit.endEditBlock();
}
