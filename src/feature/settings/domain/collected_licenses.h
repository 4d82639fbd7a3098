#pragma once

#include "core/async/task.h"
#include "feature/settings/domain/license_registry_data.h"

// Reads the licences from a file that the build puts next to the program. The file is opened
// only when the user wants to see the licences.
class CollectedLicenses : public KeptAlive {
public:
    Task<LicenseRegistryData> readRegistry();
    Task<std::vector<std::vector<LicenseParagraph>>> readTexts(std::vector<int> entries);

private:
    bool m_isOpen = false;
};
