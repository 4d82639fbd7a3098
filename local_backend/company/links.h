#pragma once

#include <QStringList>

// Returns the links in a text. The server sends them as the message's attachments.
QStringList linksIn(const QString& text);

// Returns "image", "video", "file" or "link", according to the file name in the link.
QString typeOfLink(const QString& link);
