#pragma once

#include "core/async/task.h"
#include "core/platform/files/known_folders.h"
#include "core/platform/stores/secure_key_store.h"

// Tells the first start after an installation, once. An installation is known by a stamp that the
// first start leaves among the user's files. An update, a rebuild or a moved program folder doesn't
// touch it, while the key storage can hold what an earlier installation left.
class FirstRunDetector : public KeptAlive {
public:
    FirstRunDetector(std::shared_ptr<KnownFolders> folders, std::shared_ptr<SecureKeyStore> secrets)
        : m_folders(std::move(folders))
        , m_secrets(std::move(secrets))
    {
    }

    Task<bool> detectFirstRun();

private:
    std::shared_ptr<KnownFolders> m_folders;
    std::shared_ptr<SecureKeyStore> m_secrets;
};
