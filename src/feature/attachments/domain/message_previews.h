#pragma once

#include "feature/attachments/domain/link_previews.h"

// The preview of an attachment in a message.
struct ShownAttachment {
    Q_GADGET
    QML_VALUE_TYPE(shownAttachment)
    Q_PROPERTY(Peek peek MEMBER peek)
    Q_PROPERTY(QSize pictureSize MEMBER pictureSize)
    Q_PROPERTY(QString fileType MEMBER fileType)

public:
    Peek peek;
    QSize pictureSize;
    QString fileType; // such as "PDF"; empty if unknown

    // Size of the tile for a message's only picture: the picture's own size, within limits.
    Q_INVOKABLE QSizeF tileSize(qreal maxWidth) const;

    bool operator==(const ShownAttachment&) const = default;
};

// The previews that a message shows.
struct MessagePreviews {
    Q_GADGET
    QML_VALUE_TYPE(messagePreviews)
    Q_PROPERTY(QList<ShownAttachment> pictures MEMBER pictures)
    Q_PROPERTY(QList<ShownAttachment> files MEMBER files)
    Q_PROPERTY(ShownAttachment card MEMBER card)
    Q_PROPERTY(ShownAttachment row MEMBER row)
    Q_PROPERTY(bool hasCard MEMBER hasCard)
    Q_PROPERTY(bool hasRow MEMBER hasRow)
    Q_PROPERTY(bool replacesText MEMBER replacesText)

public:
    QList<ShownAttachment> pictures;
    QList<ShownAttachment> files;
    ShownAttachment card; // of a page with a picture
    ShownAttachment row; // of a page without a picture, below the text
    bool hasCard = false;
    bool hasRow = false;
    bool replacesText = false; // the text is hidden, because it consists only of links

    bool operator==(const MessagePreviews&) const = default;
};

// `isLate`: loading takes long, so the text is shown with the previews that are loaded so far.
MessagePreviews arrangePreviews(const QString& text, const QList<MessageAttachment>& attachments,
    const QHash<QString, PeekState>& states, bool isLate);
