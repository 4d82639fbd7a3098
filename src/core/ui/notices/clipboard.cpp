/*
 * Puts text on the system clipboard, or on the separate selection clipboard if the platform has
 * one.
 */
#include "core/ui/notices/clipboard.h"

#include <QClipboard>
#include <QGuiApplication>

void Clipboard::copyText(const QString& text)
{
    QGuiApplication::clipboard()->setText(text);
}

void Clipboard::offerSelection(const QString& text)
{
    if (QGuiApplication::clipboard()->supportsSelection())
        QGuiApplication::clipboard()->setText(text, QClipboard::Selection);
}
