#include "core/ui/notices/clipboard.h"

#include <QClipboard>
#include <QGuiApplication>

void Clipboard::copyText(const QString& text)
{
    QGuiApplication::clipboard()->setText(text);
}
