#pragma once

#include "core/api/api_http_client.h"
#include "feature/contacts/domain/contact_list_changes.h"

// The REST client of the service that stores the user's contact list.
class ContactListService {
public:
    ContactListService(ApiHttpClient http, quint32 ownNumber)
        : m_http(std::move(http))
        , m_ownNumber(ownNumber)
    {
    }

    Task<ApiResult<ContactList>> fetchContactList() const;
    Task<ApiResult<ContactListChanges>> fetchContactListChanges(qint64 sinceVersion) const;

    // Fails if the service's list no longer has this version.
    Task<ApiResult<>> edit(
        QByteArray method, QJsonObject change, qint64 version, WhenOffline whenOffline) const;

private:
    ApiRequest request(const QByteArray& method) const;

    ApiHttpClient m_http;
    quint32 m_ownNumber;
};
