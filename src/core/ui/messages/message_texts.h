#pragma once

#include "core/ui/messages/message_text_parser.h"
#include "core/ui/theme/text_style.h"

#include <QHash>
#include <QImage>
#include <QObject>

class IconPictures;
class QJSEngine;
class QQmlEngine;

// How views show what people write to each other: with pictures and links, never as markup.
class MessageTexts : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    static MessageTexts* create(QQmlEngine* engine, QJSEngine*);

    // Puts the message into the document of a TextEdit: so many letters, and then a link for more.
    Q_INVOKABLE void show(const QString& message, int length, const QString& moreLabel,
        const TextStyle& style, QQuickTextDocument* document);

    // Of pasted table rows in such a document.
    Q_INVOKABLE static void alignColumns(qreal room, QQuickTextDocument* document);

    // What was written between two places of such a document. Whoever selects up to its end means
    // the whole message, also what isn't shown.
    Q_INVOKABLE QString written(
        int start, int end, const QString& message, QQuickTextDocument* document) const;

    // Empty where none is beside this place.
    Q_INVOKABLE QString linkAt(int position, QQuickTextDocument* document) const;

    // Shows as much of the message as has room in so many lines, without its own line breaks and
    // links. The label stands before it.
    Q_INVOKABLE void showBeginning(const QString& label, const QString& message,
        const TextStyle& style, QQuickTextDocument* document, int lines);

    // The same for a message that a search has found: the first place with the pattern is marked,
    // and what stands before it is shortened where the mark would have no room.
    Q_INVOKABLE void showMatch(const QString& label, const QString& message, const QString& pattern,
        const TextStyle& style, QQuickTextDocument* document, int lines);

    // False for the link that asks for more of the message.
    Q_INVOKABLE bool openLink(const QString& link) const;

private:
    explicit MessageTexts(IconPictures* icons)
        : m_icons(icons)
    {
    }

    void fill(
        QTextDocument& document, const std::vector<MessageTextPart>& parts, const TextStyle& style);
    void insertPicture(QTextCursor& cursor, const MessageTextPart& part, qreal size);

    IconPictures* m_icons;
    QHash<QString, QImage> m_pictures; // by name and size, each painted once
};
