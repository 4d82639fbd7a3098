#pragma once

#include "core/ui/messages/message_text_parser.h"
#include "core/ui/theme/text_style.h"

#include <QHash>
#include <QImage>
#include <QObject>

class IconPictures;
class QJSEngine;
class QQmlEngine;

// Shows messages in the documents of TextEdits, with emoticons and links. Never interprets markup.
class MessageTexts : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    static MessageTexts* create(QQmlEngine* engine, QJSEngine*);

    // Shows the first `length` characters, or fewer if they include emojis or line breaks. If there
    // is more text, adds a link with the label `moreLabel`.
    Q_INVOKABLE void show(const QString& message, int length, const QString& moreLabel,
        const TextStyle& style, QQuickTextDocument* document);

    // Aligns the columns of pasted table rows in a shown message.
    Q_INVOKABLE static void alignColumns(qreal availableWidth, QQuickTextDocument* document);

    // The text of the message between two positions of the document, with codes in place of
    // emoticons. If the range includes the whole `moreLabel` link, returns the hidden rest of the
    // message, too.
    Q_INVOKABLE QString written(
        int start, int end, const QString& message, QQuickTextDocument* document) const;

    // The link next to `position`, or an empty text.
    Q_INVOKABLE QString linkAt(int position, QQuickTextDocument* document) const;

    // Shows `label` and as much of the message as fits into `lines` lines, without line breaks and
    // links.
    Q_INVOKABLE void showBeginning(const QString& label, const QString& message,
        const TextStyle& style, QQuickTextDocument* document, int lines);

    // Like showBeginning(), but marks the first match of `pattern`. If the match doesn't fit into
    // the lines, the text before it is shortened.
    Q_INVOKABLE void showMatch(const QString& label, const QString& message, const QString& pattern,
        const TextStyle& style, QQuickTextDocument* document, int lines);

    // Returns false for the `moreLabel` link of show(), which opens no address.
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
    QHash<QString, QImage> m_pictures; // by name and size
};
