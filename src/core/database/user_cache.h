#pragma once

#include "core/async/race.h"
#include "core/database/session/database_password_store.h"

#include <QThreadPool>

class UserCacheFile;

// What one user has downloaded to look at, such as pictures, so that it shows offline. It is
// encrypted, and what wasn't used for the longest time goes when there is too much.
class UserCache : public KeptAlive {
public:
    static constexpr qint64 defaultLimit = 190'000'000; // the file takes a little more

    UserCache(const QString& path, std::shared_ptr<DatabasePasswordStore> passwords,
        qint64 limit = defaultLimit);
    ~UserCache() override;

    // Nothing when it isn't stored, or nothing can be.
    Task<std::optional<QByteArray>> read(QString key);
    Task<> write(QString key, QByteArray content);

private:
    // Whether there is a file: none where no password can be kept.
    Task<bool> isOpen();

    std::shared_ptr<DatabasePasswordStore> m_passwords;
    std::shared_ptr<UserCacheFile> m_file; // used on this thread only:
    QThreadPool m_thread;
    std::optional<Promise<bool>> m_opened;
};
