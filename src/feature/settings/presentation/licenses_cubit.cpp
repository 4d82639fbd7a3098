/*
 * Fills the list of packages when the registry arrives, and the list of paragraphs when a package
 * is opened. Texts arrive later than the call that asks for them, so the open package in the state
 * decides whether they are still wanted.
 */
#include "feature/settings/presentation/licenses_cubit.h"

#include "core/di/service_container.h"

LicensesCubit::LicensesCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_licenses(services().resolve<CollectedLicenses>())
{
    deliver(m_licenses->readRegistry(), this, [this](LicenseRegistryData registry) {
        m_registry = std::move(registry);
        std::vector<LicensePackageRow> rows;
        rows.reserve(m_registry.packageEntries.size());
        // A std::map is sorted by key, so the rows come in the order of the names.
        for (const auto& [name, entries] : m_registry.packageEntries)
            rows.push_back({name, int(entries.size())});
        m_packages.setItems(std::move(rows));
        change([](LicensesState& state) { state.isLoaded = true; });
    });
}

static std::vector<LicenseParagraphRow> rowsOf(std::vector<std::vector<LicenseParagraph>> texts)
{
    std::vector<LicenseParagraphRow> rows;
    for (auto& text : texts) {
        // Texts with 2 and 1 paragraphs give the rows 0, 1 and 2, and just row 2 begins an entry.
        // The first paragraph that takes the flag clears it.
        bool beginsEntry = !rows.empty();
        for (LicenseParagraph& paragraph : text) {
            rows.push_back({int(rows.size()), std::move(paragraph.text), paragraph.indent,
                std::exchange(beginsEntry, false)});
        }
    }
    return rows;
}

void LicensesCubit::openLicenses(const QString& packageName)
{
    const auto found = m_registry.packageEntries.find(packageName);
    if (found == m_registry.packageEntries.end())
        return;
    change([&](LicensesState& state) { state.openPackage = packageName; });
    deliver(m_licenses->readTexts(found->second), this,
        [this, packageName](std::vector<std::vector<LicenseParagraph>> texts) {
            // The user may have closed the package or opened another one in the meantime.
            if (state().openPackage == packageName)
                m_paragraphs.setItems(rowsOf(std::move(texts)));
        });
}

void LicensesCubit::closeLicenses()
{
    m_paragraphs.setItems({});
    change([](LicensesState& state) { state.openPackage.clear(); });
}
