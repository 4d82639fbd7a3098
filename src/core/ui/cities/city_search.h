#pragma once

#include "core/api/api_http_client.h"

#include <QtQml/qqmlregistration.h>

class RegistrationHelper;

struct CitySuggestion {
    Q_GADGET
    QML_VALUE_TYPE(citySuggestion)
    Q_PROPERTY(QString label MEMBER label)
    Q_PROPERTY(QString province MEMBER province)
    Q_PROPERTY(QString countryCode MEMBER countryCode)
    Q_PROPERTY(QString text READ text)

public:
    QString text() const { return QStringLiteral("%1 (%2, %3)").arg(label, province, countryCode); }

    QString label; // the city's name
    QString province;
    QString countryCode;

    bool operator==(const CitySuggestion&) const = default;
};

// The company's dictionary of cities.
class CitySearchRepository : public KeptAlive {
public:
    explicit CitySearchRepository(ApiHttpClient http)
        : m_http(std::move(http))
    {
    }

    // Finds cities whose names begin with `label`, in the language of the interface.
    Task<ApiResult<QList<CitySuggestion>>> searchCities(QString label, int limit = 10);

private:
    ApiHttpClient m_http;
};

void registerCities(RegistrationHelper& helper);
