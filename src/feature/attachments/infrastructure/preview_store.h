#pragma once

#include "core/async/race.h"
#include "core/database/database_password_store.h"

#include <QThreadPool>

class PreviewFile;

// What the previews of one user's chats have been made of, so that they show offline. It is
// encrypted, and what wasn't used for the longest time goes when there is too much.
class PreviewStore : public KeptAlive {
public:
    static constexpr qint64 defaultLimit = 190'000'000; // the file takes a little more

    PreviewStore(const QString& path, std::shared_ptr<DatabasePasswordStore> passwords,
        qint64 limit = defaultLimit);
    ~PreviewStore() override;

    // Nothing when it isn't stored, or nothing can be.
    Task<std::optional<QByteArray>> read(QString key);
    Task<> write(QString key, QByteArray content);

private:
    // Whether there is a file: none where no password can be kept.
    Task<bool> isOpen();

    std::shared_ptr<DatabasePasswordStore> m_passwords;
    std::shared_ptr<PreviewFile> m_file; // used on this thread only:
    QThreadPool m_thread;
    std::optional<OnceCompleter<bool>> m_opened;
};
