#pragma once

#include "core/api/api_http_client.h"
#include "feature/attachments/domain/peeks_api_client.h"

class RestPeeks : public PeeksApiClient {
public:
    explicit RestPeeks(ApiHttpClient service)
        : m_service(std::move(service))
    {
    }

    Task<ApiResult<QList<Peek>>> getPeeks(QString link, PeekAge age) override;

private:
    ApiHttpClient m_service;
};

// Reads the service's reply. Throws an UnreadableReplyFailure if it is malformed.
QList<Peek> readPeeks(const QJsonObject& reply);
