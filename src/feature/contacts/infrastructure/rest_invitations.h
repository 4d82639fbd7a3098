#pragma once

#include "core/api/api_http_client.h"

// Asks other people to add the signed-in user to their contacts.
class RestInvitations : public KeptAlive {
public:
    RestInvitations(ApiHttpClient http, quint32 ownNumber)
        : m_http(std::move(http))
        , m_ownNumber(ownNumber)
    {
    }

    // Failures are only logged.
    Task<> inviteToContacts(QString recipient);

private:
    ApiHttpClient m_http;
    quint32 m_ownNumber;
};
