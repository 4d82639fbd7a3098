/*
 * Registers the HTTP handlers for finding the messaging server, verifying devices, moving an
 * account into a company, describing the organization and drawing its logo. The handlers run long
 * after the functions here return, so the company and the messaging server, which they hold by
 * reference, must outlive the REST server. Numbers captured by a route's pattern arrive in
 * request.parts. Callers are identified differently: by a number in the path, by number and
 * password, or by a token. Handlers that change an account call company.changed() afterwards.
 */
#include "services.h"

#include "demonstration_company.h"

#include <QBuffer>
#include <QImage>
#include <QJsonArray>

using namespace Qt::StringLiterals;

// The statuses that refusals of these services have.
enum Status {
    notAuthorized = 1,
    alreadyMigrated = 2,
    wrongCode = 3,
    // Shared by three refusals: too many codes, too many resent messages and a company without
    // free accounts. It goes into the reply beside the HTTP status, which is 403 for the first two
    // and 409 for the last.
    limitReached = 7,
};

void addDiscovery(RestServer& server, quint16 messagingPort)
{
    // The port is captured by value, as the parameter is gone when a request arrives. The reply
    // names the loopback address, so the client must run on the same machine.
    server.route("GET", u"/appsvc/appmsg_ver11.asp"_s, [=](const Request&) {
        return Reply{
            .type = "text/plain", .body = "127.0.0.1:" + QByteArray::number(messagingPort)};
    });
}

void addDeviceVerification(RestServer& server, Company& company)
{
    static constexpr int mostAttempts = 5;
    struct Attempts {
        int codes = 0;
        int resends = 0;
    };
    // Both handlers share this table through the pointer, which keeps it alive after the function
    // returns. It is held in memory only, so a restart clears the counts.
    const auto attempts = std::make_shared<QHash<quint32, Attempts>>();

    server.route("POST", u"/deviceVerification/pass/verifyDevice/qv/pl:(\\d+)"_s,
        [=, &company](const Request& request) {
            auto* account = company.find(request.parts[0]);
            if (!account)
                return errorReply(404, notAuthorized, u"No such account"_s);
            // The attempt is counted before the code is compared: attempts 1 to 5 are checked, and
            // the sixth is refused even with the right code. A missing entry starts at 0.
            if (++(*attempts)[account->number].codes > mostAttempts)
                return errorReply(403, limitReached, u"Too many attempts"_s);
            if (request.form.queryItemValue(u"token"_s, QUrl::FullyDecoded) != verificationCode)
                return errorReply(403, wrongCode, u"Wrong code"_s);

            // This clears the counts of codes and of resends together, so the next verification of
            // the account starts afresh.
            attempts->remove(account->number);
            account->installations.append(
                request.form.queryItemValue(u"installationID"_s, QUrl::FullyDecoded));
            company.changed();
            return jsonReply({});
        });
    server.route("POST", u"/deviceVerification/pass/resendDeviceToken/qv/pl:(\\d+)"_s,
        [=](const Request& request) {
            // Resends have a counter of their own, so asking for a message doesn't use up an
            // attempt to enter a code.
            if (++(*attempts)[request.parts[0].toUInt()].resends > mostAttempts)
                return errorReply(403, limitReached, u"Too many messages"_s);
            return jsonReply({});
        });
}

// The account that may move into a company, by the number and password of its request.
static Account* accountToMigrate(Company& company, const Request& request)
{
    const auto header = request.headers.value("authorization");
    if (!header.startsWith("Basic "))
        return nullptr;
    // 6 is the length of "Basic ". Only the first colon separates, so a password may contain
    // colons: "12345:ab:cd" gives the number 12345 and the password "ab:cd". An unknown number and
    // a wrong password both end in null, and the caller can't tell them apart.
    const auto credentials = QString::fromUtf8(QByteArray::fromBase64(header.mid(6)));
    auto* account = company.find(credentials.section(u':', 0, 0));
    return account && account->password == credentials.section(u':', 1) ? account : nullptr;
}

void addAccountMigration(RestServer& server, Company& company)
{
    // The id of the invitation whose acceptance is always refused, so that the client's handling
    // of a full company can be tried out.
    static constexpr int fullCompany = 2;
    const auto invitation = [](int id, const QString& organization) {
        return QJsonObject{
            {u"inviteId"_s, id},
            {u"invitedMasterId"_s, 1},
            {u"organization"_s,
                QJsonObject{{u"organizationId"_s, id}, {u"companyId"_s, u"1"_s},
                    {u"name"_s, organization}}},
            {u"invitedBy"_s,
                QJsonObject{
                    {u"masterId"_s, 1}, {u"qvNumber"_s, u"12345"_s}, {u"name"_s, u"Anna Łęcka"_s}}},
            {u"time"_s, u"2026-01-15T10:30:00Z"_s},
        };
    };

    server.route("GET", u"/web/api/ravn/v1/user/invite"_s, [=, &company](const Request& request) {
        const auto* account = accountToMigrate(company, request);
        if (!account)
            return errorReply(401, notAuthorized, u"Wrong number or password"_s);
        // The refusal doubles as the mark of an account that hasn't moved yet. Accepting sets it
        // to 0, so a repeated request ends here with 409.
        if (account->refusal != int(Refusal::migrationRequired))
            return errorReply(409, alreadyMigrated, u"Already in a company"_s);
        return jsonReply({{u"payload"_s,
            QJsonArray{invitation(1, company.organization.name),
                invitation(fullCompany, u"A company without free accounts"_s)}}});
    });
    server.route("POST", u"/web/api/ravn/v1/user/invite/(\\d+)/accept"_s,
        [=, &company](const Request& request) {
            auto* account = accountToMigrate(company, request);
            if (!account)
                return errorReply(401, notAuthorized, u"Wrong number or password"_s);
            if (account->refusal != int(Refusal::migrationRequired))
                return errorReply(409, alreadyMigrated, u"Already in a company"_s);
            if (request.parts[0].toInt() == fullCompany)
                return errorReply(409, limitReached, u"No free account"_s);
            account->refusal = 0;
            company.changed();
            return jsonReply({});
        });
}

void addOrganization(RestServer& server, Company& company, const MessagingServer& messaging)
{
    server.route("GET", u"/web/api/ravn/v1/user/organization"_s, [&](const Request& request) {
        // The whole header is looked up as the token, without a prefix such as "Basic ".
        const auto* account = messaging.accountOfToken(request.headers.value("authorization"));
        if (!account)
            return errorReply(401, notAuthorized, u"Nobody is signed in with this token"_s);
        return jsonReply({
            {u"organizationName"_s, company.organization.name},
            {u"organizationId"_s, company.organization.id},
            {u"isAdmin"_s, account->number == company.organization.admin},
        });
    });
}

void addPictures(RestServer& server)
{
    // Only the company's logo so far: three crayons.
    server.route("GET", u"/organization,\\d+/s,(\\d{1,3})x\\d+"_s, [](const Request& request) {
        // Only the width is captured, so the picture is square whatever height the path asks for.
        // Three digits limit it to 999 pixels a side.
        const int side = request.parts[0].toInt();
        QImage picture(side, side, QImage::Format_RGB32);
        // Multiplying before the integer division splits the width into thirds numbered 0, 1 and
        // 2, with hues 10, 130 and 250. With a side of 90, the bands start at x = 0, 30 and 60.
        // Dividing first would give 0 everywhere.
        for (int y = 0; y < side; ++y) {
            for (int x = 0; x < side; ++x)
                picture.setPixelColor(x, y, QColor::fromHsv(x * 3 / side * 120 + 10, 170, 230));
        }
        Reply reply{.type = "image/png", .body = {}};
        QBuffer buffer(&reply.body);
        picture.save(&buffer, "PNG");
        return reply;
    });
}
