#pragma once

#include "core/api/api_http_client.h"
#include "feature/registration/domain/industry.h"

class RestDictionary : public DictionaryRepository {
public:
    explicit RestDictionary(ApiHttpClient http)
        : m_http(std::move(http))
    {
    }

    Task<ApiResult<QList<IndustryOption>>> fetchCompanyProfiles() override;

private:
    ApiHttpClient m_http;
};
