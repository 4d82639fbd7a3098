#include "services.h"

#include "company/demonstration_company.h"

using namespace Qt::StringLiterals;

void addDeviceVerification(Backend& backend)
{
    Company& company = backend.company;
    static constexpr int maxAttempts = 5;
    struct Attempts {
        int codes = 0;
        int resends = 0;
    };
    const auto attempts = std::make_shared<QHash<quint32, Attempts>>();
    const auto sendCode = [&outbox = backend.outbox](const Account& account) {
        outbox.send(account.codeChannel == u"sms" ? account.phone : account.email,
            u"Your verification code is "_s + verificationCode);
    };
    backend.messaging.sendVerificationCode = sendCode;

    backend.rest.route("POST", u"/deviceVerification/pass/verifyDevice/qv/pl:(\\d+)"_s,
        [=, &company](const Request& request) {
            auto* account = company.find(request.parts[0]);
            if (!account)
                return errorReply(404, notAuthorized, u"No such account"_s);
            if (++(*attempts)[account->number].codes > maxAttempts)
                return errorReply(403, limitReached, u"Too many attempts"_s);
            if (request.form.queryItemValue(u"token"_s, QUrl::FullyDecoded) != verificationCode)
                return errorReply(403, wrongCode, u"Wrong code"_s);

            attempts->remove(account->number);
            account->installations.append(
                request.form.queryItemValue(u"installationID"_s, QUrl::FullyDecoded));
            company.changed();
            return jsonReply({});
        });
    backend.rest.route("POST", u"/deviceVerification/pass/resendDeviceToken/qv/pl:(\\d+)"_s,
        [=, &company](const Request& request) {
            const auto* account = company.find(request.parts[0]);
            if (!account)
                return errorReply(404, notAuthorized, u"No such account"_s);
            if (++(*attempts)[account->number].resends > maxAttempts)
                return errorReply(403, limitReached, u"Too many messages"_s);
            sendCode(*account);
            return jsonReply({});
        });
}
