#pragma once

#include <QStringList>

// The links in a text. They come back as its attachments.
QStringList linksIn(const QString& text);

// "image", "video", "file" or "link", told by the link alone.
QString typeOfLink(const QString& link);
