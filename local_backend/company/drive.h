#pragma once

#include "rest_server.h"

#include <QDir>

// The files that users have uploaded to their drives, and the public links to them.
class Drive {
public:
    explicit Drive(const QString& folder)
        : m_folder(QDir(folder).absolutePath())
    {
    }

    // Stores the body of the request. Returns the file's name, which gets a number if `name` is in
    // use, or null if the file can't be stored.
    std::optional<QString> store(quint32 owner, const QString& name, const Request& upload);

    // Returns the id of a new link, or null if there is no such file.
    std::optional<QString> publish(quint32 owner, const QString& name);

    // Returns the path of a link's file, or an empty string if there is no such link.
    QString published(const QString& id) const;

private:
    QString outboxOf(quint32 owner) const;

    QString m_folder;
};

// A public link to a file on a drive, as it is sent in messages.
struct FileLink {
    QString host;
    QString id;
    QString name;

    // publicLink() opens in browsers, directLink() only works in the client.
    QString publicLink() const { return address(QStringLiteral("/files/")); }
    QString directLink() const { return address(QStringLiteral("/direct/")); }

    static std::optional<FileLink> parse(const QString& publicLink);

private:
    QString address(const QString& folder) const;
};
