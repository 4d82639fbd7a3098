#pragma once

#include "core/text/text_search.h"

#include <QQuickTextDocument>
#include <QTextCharFormat>
#include <QtQml/qqmlregistration.h>

#ifndef Q_MOC_RUN
#include <vector>
#endif

// Finds emojis that consist of several characters, such as a rainbow flag or a digit on a key. Qt
// chooses the font for each character separately, and many fonts contain only some of them. So
// these emojis need a format with a font that contains all their characters.
std::vector<TextRange> joinedEmojis(const QString& text);
QTextCharFormat formatOfJoinedEmojis();

// Applies formatOfJoinedEmojis() to a document while the user types.
class JoinedEmojis : public QObject {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QQuickTextDocument* document MEMBER m_document WRITE setDocument REQUIRED)

public:
    using QObject::QObject;

    void setDocument(QQuickTextDocument* document);

private:
    QQuickTextDocument* m_document = nullptr;
};
