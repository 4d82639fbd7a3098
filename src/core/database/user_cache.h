#pragma once

#include "core/async/race.h"
#include "core/database/session/database_password_store.h"

#include <QThreadPool>

class UserCacheFile;

// An encrypted cache of a user's downloads, such as pictures, so that they can be shown offline. If
// it gets too large, the entries that haven't been used for the longest time are removed.
class UserCache : public KeptAlive {
public:
    static constexpr qint64 defaultMaxSize = 190'000'000; // bytes; the file is a little larger

    UserCache(const QString& path, std::shared_ptr<DatabasePasswordStore> passwords,
        qint64 limit = defaultMaxSize);
    ~UserCache() override;

    // Null if the key isn't stored or the cache can't be used.
    Task<std::optional<QByteArray>> read(QString key);
    Task<> write(QString key, QByteArray content);

private:
    // Opens the file at the first call. False if it can't be opened, for example without a
    // password.
    Task<bool> isOpen();

    std::shared_ptr<DatabasePasswordStore> m_passwords;
    std::shared_ptr<UserCacheFile> m_file; // used only on m_thread
    QThreadPool m_thread;
    std::optional<Promise<bool>> m_opened;
};
