#pragma once

#include <QMap>
#include <QStringList>

// The path and query of a page, such as "/conversations/chat/15/2?messageId=1a".
struct Location {
    QStringList segments;
    QMap<QString, QString> query;

    bool operator==(const Location&) const = default;
};

Location parseLocation(const QString& location);

// The location without its query.
QString pathOf(const Location& location);

// The location for a route's path. The values of the path's parameters are inserted into the path,
// all other values into the query.
QString locationFor(const QString& path, QMap<QString, QString> values);
