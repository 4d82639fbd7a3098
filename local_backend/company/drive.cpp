/*
 * Keeps uploaded files in an outbox folder per owner, and publishes a file through a symbolic link
 * whose random name is the id in the address. store() settles the final name, publish() needs that
 * name to make the link, and published() follows the link back to the file. FileLink builds and
 * parses the addresses that carry such an id.
 */
#include "company/drive.h"

#include <QUuid>

using namespace Qt::StringLiterals;

QString Drive::outboxOf(quint32 owner) const
{
    return u"%1/%2/OUTBOX/"_s.arg(m_folder).arg(owner);
}

std::optional<QString> Drive::store(quint32 owner, const QString& name, const Request& upload)
{
    const QFileInfo requested(name);
    if (name.isEmpty() || name != requested.fileName() || name == u"."_s || name == u".."_s)
        return std::nullopt;
    const auto folder = outboxOf(owner);
    QDir().mkpath(folder);
    auto freeName = name;
    // completeBaseName() drops just the last suffix, so if "a.tar.gz" is taken, the next try is
    // "a.tar (1).gz".
    const auto suffixWithDot = requested.suffix().isEmpty() ? QString() : u'.' + requested.suffix();
    for (int number = 1; QFile::exists(folder + freeName); ++number)
        freeName = u"%1 (%2)%3"_s.arg(requested.completeBaseName()).arg(number).arg(suffixWithDot);

    if (upload.file) {
        // With auto-removal on, the file object would delete the stored file when it is destroyed.
        upload.file->setAutoRemove(false);
        return upload.file->rename(folder + freeName) ? std::optional(freeName) : std::nullopt;
    }
    QFile file(folder + freeName);
    const bool isStored = file.open(QFile::WriteOnly) && file.write(upload.body) >= 0;
    return isStored ? std::optional(freeName) : std::nullopt;
}

std::optional<QString> Drive::publish(quint32 owner, const QString& name)
{
    const auto path = outboxOf(owner) + name;
    if (name != QFileInfo(name).fileName() || !QFileInfo(path).isFile())
        return std::nullopt;
    const auto id = QUuid::createUuid().toString(QUuid::Id128);
    QDir().mkpath(m_folder + u"/links"_s);
    QFile::link(path, m_folder + u"/links/"_s + id);
    return id;
}

QString Drive::published(const QString& id) const
{
    const QFileInfo link(m_folder + u"/links/"_s + QFileInfo(id).fileName());
    // exists() looks at the link's target, so a link to a deleted file counts as missing.
    return link.isSymLink() && link.exists() ? link.symLinkTarget() : QString();
}

QString FileLink::address(const QString& folder) const
{
    const auto encodedName = QString::fromLatin1(QUrl::toPercentEncoding(name));
    return u"http://"_s + host + folder + id + u'/' + encodedName;
}

std::optional<FileLink> FileLink::parse(const QString& publicLink)
{
    const QUrl url(publicLink);
    // While the path is encoded, a %2F in the name can't split it. "/files/1f/a%20b.txt" gives
    // four parts, the first of them empty.
    const auto parts = url.path(QUrl::FullyEncoded).split(u'/');
    if (parts.size() != 4 || parts[1] != u"files"_s)
        return std::nullopt;
    return FileLink{url.authority(), parts[2], QUrl::fromPercentEncoding(parts[3].toLatin1())};
}
