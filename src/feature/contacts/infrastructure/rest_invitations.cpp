/*
 * Posts an invitation as a multipart form and logs the outcome, so the caller learns nothing of a
 * failure. For recipient 123 and own number 456, the fields are `user,123` and `contacts,456`.
 */
#include "feature/contacts/infrastructure/rest_invitations.h"

using namespace Qt::StringLiterals;

Task<> RestInvitations::inviteToContacts(QString recipient)
{
    const ApiRequest request{.method = "POST",
        .path = {u"invitations"_s},
        .body = MultipartForm{{{u"recipient"_s, u"user,"_s + recipient},
            {u"context"_s, u"contacts,%1"_s.arg(m_ownNumber)}}},
        .whenOffline = WhenOffline::waits};
    const ApiResult<HttpReply> reply = co_await m_http.send(request);
    if (reply)
        logDebug(u"Successfully invited user with uin "_s + recipient);
    else
        logInfo(u"Failed to invite user with uin %1: "_s.arg(recipient)
            + QString::fromUtf8(reply.error().error->what()));
}
