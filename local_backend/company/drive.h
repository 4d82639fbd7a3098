#pragma once

#include "rest_server.h"

#include <QDir>

// The files that people have put on their drives, and the public links to some of them.
class Drive {
public:
    explicit Drive(const QString& folder)
        : m_folder(QDir(folder).absolutePath())
    {
    }

    // Puts the body of a request there, under this name or a free one like it, which it returns.
    std::optional<QString> store(quint32 owner, const QString& name, const Request& upload);

    // The id of a new link; nothing when there is no such file.
    std::optional<QString> publish(quint32 owner, const QString& name);

    // Where the file behind a link is; empty when there is none.
    QString published(const QString& id) const;

private:
    QString outboxOf(quint32 owner) const;

    QString m_folder;
};

// A link to somebody's file, as it stands in texts. The drive knows it by its id.
struct FileLink {
    QString host;
    QString id;
    QString name;

    // What browsers open, and what only gives the file to the client.
    QString publicLink() const { return address(QStringLiteral("/files/")); }
    QString directLink() const { return address(QStringLiteral("/direct/")); }

    static std::optional<FileLink> parse(const QString& publicLink);

private:
    QString address(const QString& folder) const;
};
