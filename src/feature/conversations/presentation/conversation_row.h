/*
 * Carries one conversation to QML as a plain value. The row holds its own few facts directly,
 * while the nested details stay at their defaults until they are filled in. The getters flatten
 * both, so QML reads simple properties and needs no access to the nested struct. Comparison covers
 * all fields, details included, so a newly loaded name or preview makes two rows unequal.
 */
#pragma once

#include "core/messaging/presence_status.h"
#include "feature/conversations/domain/conversation_calls.h"
#include "feature/conversations/domain/last_conversation_dao.h"

#include <QtQml/qqmlregistration.h>

// Details that are loaded only for rows that have been visible.
struct ConversationRowDetails {
    QString title; // empty until it is known
    int memberCount = 0; // of a group, including the user
    PresenceStatus status = PresenceStatus::unavailable;
    std::optional<ConversationPreview> preview;
    QString senderName;

    bool operator==(const ConversationRowDetails&) const = default;
};

struct ConversationRow {
    Q_GADGET
    QML_VALUE_TYPE(conversationRow)
    Q_PROPERTY(Interlocutor interlocutor MEMBER interlocutor)
    Q_PROPERTY(bool isGroup READ isGroup)
    Q_PROPERTY(QDateTime time READ time)
    Q_PROPERTY(bool isUnread MEMBER isUnread)
    Q_PROPERTY(QString title READ title)
    Q_PROPERTY(int memberCount READ memberCount)
    Q_PROPERTY(int status READ status)
    Q_PROPERTY(bool hasPreview READ hasPreview)
    Q_PROPERTY(QString sender READ sender) // empty for the signed-in user
    Q_PROPERTY(QString text READ text)
    Q_PROPERTY(bool hasCall READ hasCall)
    Q_PROPERTY(bool isInCall READ isInCall)
    Q_PROPERTY(bool isCallAvailable READ isCallAvailable)

public:
    Interlocutor interlocutor;
    qint64 seconds = 0; // time of the newest message, in seconds since 1970
    bool isUnread = false;
    ConversationRowDetails details;
    ConversationCall call = ConversationCall::noCall;

    QString id() const { return interlocutor.id; }
    bool isGroup() const { return interlocutor.isConference(); }
    // Gives UTC, so 0 becomes midnight on 1 January 1970 and still counts as a valid date.
    QDateTime time() const { return QDateTime::fromSecsSinceEpoch(seconds, Qt::UTC); }
    QString title() const { return details.title; }
    int memberCount() const { return details.memberCount; }
    // QML gets the number behind the enum, so renumbering PresenceStatus changes what QML sees.
    int status() const { return int(details.status); }
    bool hasPreview() const { return details.preview.has_value(); }
    QString sender() const { return details.senderName; }
    // A missing preview and a preview without text both give an empty string; hasPreview() tells
    // them apart.
    QString text() const { return details.preview ? details.preview->text : QString(); }
    // isInCall() and isCallAvailable() each match one value, so both are false without a call and
    // they are never true together.
    bool hasCall() const { return call != ConversationCall::noCall; }
    bool isInCall() const { return call == ConversationCall::inThisCall; }
    bool isCallAvailable() const { return call == ConversationCall::callAvailable; }

    bool operator==(const ConversationRow&) const = default;
};
