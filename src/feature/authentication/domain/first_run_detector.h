#pragma once

#include "core/async/task.h"
#include "core/platform/files/known_folders.h"
#include "core/platform/stores/secure_key_store.h"

// Detects the first start after an installation: the stamp in the user's files then differs from
// the one in the key storage. Updates, rebuilds and a moved program folder keep both stamps.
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
