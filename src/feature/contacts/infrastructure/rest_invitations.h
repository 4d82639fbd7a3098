#pragma once

#include "core/api/api_http_client.h"

// Invites people to have the signed-in user among their contacts.
class RestInvitations : public KeptAlive {
public:
    RestInvitations(ApiHttpClient http, quint32 ownNumber)
        : m_http(std::move(http))
        , m_ownNumber(ownNumber)
    {
    }

    // A failure is only logged.
    Task<> inviteToContacts(QString recipient);

private:
    ApiHttpClient m_http;
    quint32 m_ownNumber;
};
