#pragma once

#include "core/api/api_http_client.h"
#include "feature/contacts/domain/contact.h"
#include "feature/contacts/domain/public_profile.h"

class RestPublicDirectory : public PublicProfileRepository {
public:
    explicit RestPublicDirectory(ApiHttpClient http)
        : m_http(std::move(http))
    {
    }

    Task<ApiResult<PublicProfile>> fetchPublicProfile(
        QString number, WhenOffline whenOffline) override;

private:
    ApiHttpClient m_http;
};

// The attributes of a temporary contact: the number, and the name and profession if known. Empty if
// `profile.id` isn't a number.
std::vector<ContactAttribute> temporaryContactAttributesFromProfile(const PublicProfile& profile);
