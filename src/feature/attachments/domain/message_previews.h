#pragma once

#include "feature/attachments/domain/link_previews.h"

// An attachment as a message shows it.
struct ShownAttachment {
    Q_GADGET
    QML_VALUE_TYPE(shownAttachment)
    Q_PROPERTY(Peek peek MEMBER peek)
    Q_PROPERTY(QSize pictureSize MEMBER pictureSize)
    Q_PROPERTY(QString fileType MEMBER fileType)

public:
    Peek peek;
    QSize pictureSize;
    QString fileType; // such as "PDF"; empty where nobody knows it

    // Of a picture that stands alone: its own size, within limits.
    Q_INVOKABLE QSizeF tileSize(qreal widest) const;

    bool operator==(const ShownAttachment&) const = default;
};

// What a message shows of its attachments.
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
    ShownAttachment row; // of a page without one, under the text
    bool hasCard = false;
    bool hasRow = false;
    bool replacesText = false; // which is nothing but links

    bool operator==(const MessagePreviews&) const = default;
};

// `isLate` when the user has waited long enough for those that are still loading.
MessagePreviews arrangePreviews(const QString& text, const QList<MessageAttachment>& attachments,
    const QHash<QString, PeekState>& states, bool isLate);
