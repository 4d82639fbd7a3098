#pragma once

#include <QStringList>

#ifndef Q_MOC_RUN
#include <map>
#include <vector>
#endif

// The licences of the packages that the program uses. Their texts are read when the user opens a
// package.
struct LicenseRegistryData {
    std::vector<QStringList> entries; // for each text, the packages that it covers
    std::map<QString, std::vector<int>> packageEntries; // indexes of `entries`, by package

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
    int indent = 0; // indentation level, or `centred`

    bool operator==(const LicenseParagraph&) const = default;
};

// Splits the text at empty lines. Other line breaks stay, because many licences contain lists.
std::vector<LicenseParagraph> licenseParagraphs(const QString& text);
