#pragma once

#include "core/text/text_search.h"

#include <QQuickTextDocument>
#include <QTextCharFormat>
#include <QtQml/qqmlregistration.h>

#ifndef Q_MOC_RUN
#include <vector>
#endif

// Emojis that consist of several signs, such as a flag in colours or a digit on a key. Qt looks for
// a font sign by sign, and some of them are in every font: they need one that has them all.
std::vector<TextRange> joinedEmojis(const QString& text);
QTextCharFormat formatOfJoinedEmojis();

// Keeps the joined emojis of a text together while it is typed.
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
