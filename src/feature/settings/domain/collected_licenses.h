#pragma once

#include "core/async/task.h"
#include "feature/settings/domain/license_registry_data.h"

// Reads the licences from a file that the build puts next to the program. The file isn't opened
// before the user wants to see them.
class CollectedLicenses : public KeptAlive {
public:
    Task<LicenseRegistryData> readRegistry();
    Task<std::vector<std::vector<LicenseParagraph>>> readTexts(std::vector<int> entries);

private:
    bool m_isOpen = false;
};
