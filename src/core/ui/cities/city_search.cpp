#include "core/ui/cities/city_search.h"

#include "core/di/registration_helper.h"

using namespace Qt::StringLiterals;

static QList<CitySuggestion> toCitySuggestions(const QJsonObject& result)
{
    QList<CitySuggestion> cities;
    for (const auto& item : JsonFields(result).array(u"items"_s)) {
        const JsonFields city(item.toObject());
        std::ignore = city.text(u"code"_s);
        cities.append({.label = city.text(u"label"_s),
            .province = city.text(u"province"_s),
            .countryCode = city.text(u"countrycode"_s)});
    }
    return cities;
}

Task<ApiResult<QList<CitySuggestion>>> CitySearchRepository::searchCities(QString label, int limit)
{
    return m_http.send({.method = "GET",
                           .path = {u"id,cities"_s},
                           .query = {{u"label"_s, label}, {u"limit"_s, QString::number(limit)}}},
        toCitySuggestions);
}

void registerCities(RegistrationHelper& helper)
{
    helper.registerLazySingleton<CitySearchRepository>([](ServiceContainer& container) {
        return std::make_shared<CitySearchRepository>(
            apiHttpClient(container, u"dictionaryApiClientBaseUrl"_s, ApiHeader::accept));
    });
}
