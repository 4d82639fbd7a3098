/*
 * Reads the licences from a resource file next to the program. The index is read first and tells
 * which packages each text covers; the position of an entry in it is also the number of its text
 * file. Files are read and texts are split in the background.
 */
#include "feature/settings/domain/collected_licenses.h"

#include "core/async/background.h"
#include "core/log/log.h"

#include <QCoreApplication>
#include <QFile>
#include <QJsonArray>
#include <QJsonDocument>
#include <QResource>

using namespace Qt::StringLiterals;

static QByteArray readLicenseFile(const QString& name)
{
    QFile file(u":/licences/"_s + name);
    return file.open(QFile::ReadOnly) ? file.readAll() : QByteArray();
}

Task<LicenseRegistryData> CollectedLicenses::readRegistry()
{
    const QString file = QCoreApplication::applicationDirPath() + u"/licences.rcc"_s;
    // Registering makes the paths under :/licences/ available. A failed try leaves `m_isOpen`
    // false, so the next call tries again.
    if (!m_isOpen)
        m_isOpen = co_await runInBackground([file] { return QResource::registerResource(file); });
    if (!m_isOpen)
        logWarning(u"The program's file of licences can't be read"_s);

    LicenseRegistryData registry;
    const QByteArray index
        = co_await runInBackground([] { return readLicenseFile(u"index.json"_s); });
    for (const QJsonValue packages : QJsonDocument::fromJson(index).array())
        registry.addLicenseEntry(packages.toVariant().toStringList());
    co_return registry;
}

Task<std::vector<std::vector<LicenseParagraph>>> CollectedLicenses::readTexts(
    std::vector<int> entries)
{
    co_return co_await runInBackground([entries = std::move(entries)] {
        std::vector<std::vector<LicenseParagraph>> texts;
        for (const int entry : entries) {
            const QByteArray text = readLicenseFile(u"%1.txt"_s.arg(entry));
            // A text that can't be read gives an empty list, so the result keeps the order and
            // length of `entries`.
            texts.push_back(licenseParagraphs(QString::fromUtf8(text)));
        }
        return texts;
    });
}
