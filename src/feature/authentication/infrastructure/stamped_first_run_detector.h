#pragma once

#include "core/platform/files/known_folders.h"
#include "core/platform/secure_key_store.h"
#include "feature/authentication/domain/first_run_detector.h"

// An installation is known by a stamp that the first start leaves among the user's files. An
// update, a rebuild or a moved program folder doesn't touch it, while the key storage can hold what
// an earlier installation left.
class StampedFirstRunDetector : public FirstRunDetector {
public:
    StampedFirstRunDetector(
        std::shared_ptr<KnownFolders> folders, std::shared_ptr<SecureKeyStore> secrets)
        : m_folders(std::move(folders))
        , m_secrets(std::move(secrets))
    {
    }

    Task<bool> detectFirstRun() override;

private:
    std::shared_ptr<KnownFolders> m_folders;
    std::shared_ptr<SecureKeyStore> m_secrets;
};
