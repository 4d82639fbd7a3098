#include "folding.h"
#include "services.h"

#include <QFile>
#include <QJsonDocument>

using namespace Qt::StringLiterals;

// The files contain each text in English and Polish.
static QJsonArray readDictionary(const QString& name)
{
    QFile file(u":/dictionaries/"_s + name);
    if (!file.open(QFile::ReadOnly))
        qFatal("The dictionary %ls is missing", qUtf16Printable(name));
    return QJsonDocument::fromJson(file.readAll()).array();
}

static QByteArray quoted(const QString& text)
{
    return QJsonDocument(QJsonArray{text}).toJson(QJsonDocument::Compact).chopped(1).sliced(1);
}

// Writes the JSON as text, because QJsonObject would sort the industries by their keys.
static void addIndustries(Backend& backend)
{
    const auto industries = readDictionary(u"industries.json"_s);
    backend.rest.route("GET", u"/persons/companyProfiles"_s, [=](const Request& request) {
        const auto language = request.headers.value("content-language") == "pl" ? u"pl"_s : u"en"_s;
        QByteArrayList profiles;
        for (int id = 1; const auto& industry : industries) {
            QByteArrayList branches;
            for (int branchId = id * 100; const auto& branch : industry[u"branches"_s].toArray())
                branches += quoted(QString::number(++branchId)) + ':'
                    + quoted(branch[language].toString());
            profiles += quoted(QString::number(id++))
                + ":{\"profileName\":" + quoted(industry[language].toString()) + ",\"industries\":{"
                + branches.join(',') + "}}";
        }
        return Reply{.body = "{\"result\":{\"profiles\":{" + profiles.join(',') + "}}}"};
    });
}

static void addCities(Backend& backend)
{
    const auto cities = readDictionary(u"cities.json"_s);
    backend.rest.route(
        "GET", u"/dictionaries/dictionaries/lang,(en|pl)/id,cities"_s, [=](const Request& request) {
            const auto& language = request.parts[0];
            const auto beginning
                = folded(request.query.queryItemValue(u"label"_s, QUrl::FullyDecoded).trimmed());
            const int limit = request.query.queryItemValue(u"limit"_s).toInt();
            QJsonArray found;
            for (int id = 0; const auto& city : cities) {
                const auto name = city[u"name"_s][language].toString();
                const auto code = QString::number(++id);
                if (found.size() < limit && folded(name).startsWith(beginning)) {
                    found.append(QJsonObject{{u"code"_s, code}, {u"id"_s, code}, {u"label"_s, name},
                        {u"province"_s, city[u"province"_s][language]},
                        {u"countrycode"_s, u"PL"_s}});
                }
            }
            return jsonReply({{u"items"_s, found}});
        });
}

void addDictionaries(Backend& backend)
{
    addIndustries(backend);
    addCities(backend);
}
