#include "feature/contacts/infrastructure/contact_list_service.h"

#include "feature/contacts/infrastructure/contact_list_replies.h"

using namespace Qt::StringLiterals;

ApiRequest ContactListService::request(const QByteArray& method) const
{
    return {.method = method,
        .path = {u"contactList"_s, u"user,%1"_s.arg(m_ownNumber)},
        .headers = {{"Accept", "*/*"}}};
}

Task<ApiResult<ContactList>> ContactListService::fetchContactList() const
{
    return m_http.send(request("GET"), parseContactList);
}

Task<ApiResult<ContactListChanges>> ContactListService::fetchContactListChanges(
    qint64 sinceVersion) const
{
    ApiRequest changes = request("GET");
    changes.query = {{u"changedFromVersion"_s, QString::number(sinceVersion)}};
    return m_http.send(changes, parseContactListChanges);
}

Task<ApiResult<>> ContactListService::edit(
    QByteArray method, QJsonObject change, qint64 version, WhenOffline whenOffline) const
{
    ApiRequest changed = request(method);
    changed.headers.emplace_back("x-contactlist-version", QByteArray::number(version));
    changed.body = std::move(change);
    changed.whenOffline = whenOffline;
    return m_http.send(changed, ignoreResult);
}
