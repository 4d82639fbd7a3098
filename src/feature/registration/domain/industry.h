#pragma once

#include "core/api/api_http_client.h"
#include "core/api/api_result.h"
#include "core/async/task.h"

#include <QList>

struct SubIndustryOption {
    QString id;
    QString name;

    bool operator==(const SubIndustryOption&) const = default;
};

struct IndustryOption {
    QString id;
    QString name;
    QList<SubIndustryOption> subIndustries;

    bool operator==(const IndustryOption&) const = default;
};

class DictionaryRepository : public KeptAlive {
public:
    explicit DictionaryRepository(ApiHttpClient http)
        : m_http(std::move(http))
    {
    }

    // Returns the industries in the order of the service and the language of the interface.
    Task<ApiResult<QList<IndustryOption>>> fetchCompanyProfiles();

private:
    ApiHttpClient m_http;
};
