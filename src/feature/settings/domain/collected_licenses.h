#pragma once

#include "core/async/task.h"
#include "feature/settings/domain/license_registry_data.h"

// The texts that the build has put into a file beside the program. Nothing of it is in memory
// before somebody asks.
class CollectedLicenses : public KeptAlive {
public:
    Task<LicenseRegistryData> readRegistry();
    Task<std::vector<std::vector<LicenseParagraph>>> readTexts(std::vector<int> entries);

private:
    bool m_isOpen = false;
};
