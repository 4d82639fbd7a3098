#pragma once

#include <QMap>
#include <QStringList>

// Where the window is, as in "/conversations/chat/15/2?messageId=1a".
struct Location {
    QStringList segments;
    QMap<QString, QString> query;

    bool operator==(const Location&) const = default;
};

Location parseLocation(const QString& location);

// The location without its query.
QString pathOf(const Location& location);

// A route's location: values named in its path stand there, the others in the query.
QString locationFor(const QString& path, QMap<QString, QString> values);
