#pragma once

#include <QStringList>

#ifndef Q_MOC_RUN
#include <map>
#include <vector>
#endif

// The licences of all that the program stands on. Their texts are read when somebody opens them.
struct LicenseRegistryData {
    std::vector<QStringList> entries; // for each text, the packages that it covers
    std::map<QString, std::vector<int>> packageEntries; // the texts of each package

    void addLicenseEntry(const QStringList& packages)
    {
        for (const QString& name : packages)
            packageEntries[name].push_back(int(entries.size()));
        entries.push_back(packages);
    }
};

struct LicenseParagraph {
    static constexpr int centred = -1;

    QString text;
    int indent = 0; // steps from the left

    bool operator==(const LicenseParagraph&) const = default;
};

// What lies between empty lines. Lines stay as they are, for many licences consist of lists.
std::vector<LicenseParagraph> licenseParagraphs(const QString& text);
