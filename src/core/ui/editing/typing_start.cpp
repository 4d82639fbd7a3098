/*
 * Lets the user start typing while this item has the focus. A key that begins a text, or Enter,
 * emits started(), and the key is then passed to the text input that has the focus afterwards.
 * Other keys are ignored, so that parent items can handle them.
 */
#include "core/ui/editing/typing_start.h"

#include "core/ui/qt_internals.h"

#include <QQuickWindow>

static bool startsText(const QKeyEvent& event)
{
    const int key = event.key();
    const bool isShortcut
        = event.modifiers() & (Qt::ControlModifier | Qt::AltModifier | Qt::MetaModifier);
    // The comparison excludes keys without text and control characters such as Tab. Delete needs
    // its own test because its character sorts after the space.
    const bool isLetter = event.text() >= u" " && key != Qt::Key_Delete && !isShortcut;
    const bool isComposing = key == Qt::Key_Multi_key
        || (key >= Qt::Key_Dead_Grave && key <= Qt::Key_Dead_Longsolidusoverlay);
    return isLetter || isComposing || event.matches(QKeySequence::Paste);
}

void TypingStart::keyPressEvent(QKeyEvent* event)
{
    // Enter only moves the focus. If the editor also got the key, it would send the text that it
    // already contains.
    const bool isEnter = event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter;
    if (!isEnter && !startsText(*event)) {
        event->ignore();
        return;
    }
    Q_EMIT started();
    // Must be read after started(), whose receivers can move the focus to the editor.
    QQuickItem* editor = window()->activeFocusItem();
    const bool isEditor = editor && editor->flags().testFlag(ItemAcceptsInputMethod);
    if (!isEnter && isEditor && !offerToInputMethod(*event))
        QCoreApplication::sendEvent(editor, event);
    event->accept();
}
