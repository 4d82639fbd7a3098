#pragma once

#include "core/domain/interlocutor.h"

#include <QDateTime>

class SqlConnection;

// A text that the server doesn't deliver.
struct RefusedText {
    Interlocutor interlocutor;
    QString text;
    QDateTime writtenAt;
    bool isByStrangerRule = false; // the receiver takes no messages from strangers
    qint64 id = 0; // rises with each refusal

    bool operator==(const RefusedText&) const = default;
};

// Gives the text back to its writer: to the composer of its chat, now or when that is opened next.
void storeRefusedText(SqlConnection& connection, const RefusedText& refused);
