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

// The person as a contact who isn't on the list: the number, and the name and profession if known.
std::vector<ContactAttribute> temporaryContactAttributesFromProfile(const PublicProfile& profile);
