/*
 * Registers a company in steps: the form, a code sent to the phone, a code sent by e-mail, and
 * then the account. The state of a registration is kept in memory in a list that the handlers
 * share, and the token returned for the form selects it in later requests. The e-mail steps are
 * refused until the phone is confirmed, and the organization and its account are created only when
 * the e-mail code is right.
 */
#include "services.h"

#include <QRandomGenerator>
#include <QUuid>

using namespace Qt::StringLiterals;

namespace {

// A code that was sent by SMS or e-mail.
struct Code {
    QString text;
    // Wrong codes lower this, down to 0. Sending a new code replaces the whole object and so
    // restores 3.
    int trialsLeft = 3;
    bool isConfirmed = false;
};

// The unfinished registration of a company.
struct Registration {
    // The fields as submitted, in their order. The list is also compared as a whole to recognize a
    // form that is sent again.
    QList<std::pair<QString, QString>> form;
    QString token;
    Code phone;
    Code email;
    quint32 number = 0; // of the account; 0 until it is created

    // Returns the first value with the name. A missing field looks like an empty one.
    QString field(const QString& name) const
    {
        const auto found = std::ranges::find(form, name, &std::pair<QString, QString>::first);
        return found == form.end() ? QString() : found->second;
    }
};

using Registrations = std::deque<Registration>;

Code newCode()
{
    // The upper bound is exclusive, so codes run from 100000 to 999999 and always have six digits.
    return {.text = QString::number(QRandomGenerator::system()->bounded(100'000, 1'000'000))};
}

QStringList invalidFields(const Registration& registration)
{
    static const std::pair<QString, QString> patterns[]{
        {u"email"_s, u".+@.+"_s},
        {u"phone"_s, u"\\+\\d{1,3} \\d{4,15}"_s},
        {u"password"_s, u".{8,32}"_s},
        {u"terms_accepted"_s, u"true"_s},
        {u"name"_s, u".{2,30}"_s},
        {u"companyName"_s, u".{2,60}"_s},
        {u"companyEmail"_s, u".+@.+"_s},
    };
    QStringList invalid;
    for (const auto& [name, pattern] : patterns) {
        // Anchoring makes the pattern cover the whole value; otherwise a password of 40 characters
        // would pass, as 32 of them match. "+48 1234" is a valid phone, "+481234" isn't. No
        // pattern accepts empty text, so missing fields are reported too.
        const QRegularExpression whole(QRegularExpression::anchoredPattern(pattern));
        if (!whole.match(registration.field(name)).hasMatch())
            invalid.append(name);
    }
    return invalid;
}

Registration* registrationOf(Registrations& registrations, const Request& request)
{
    // Tokens are set before registrations enter the list, so a request without the header finds
    // none.
    const auto token = QString::fromLatin1(request.headers.value("authorization"));
    const auto found = std::ranges::find(registrations, token, &Registration::token);
    return found == registrations.end() ? nullptr : &*found;
}

// Checks the code in the request. Returns null if it is correct.
std::optional<Reply> refusal(Code& code, const Request& request)
{
    const bool isRight = request.form.queryItemValue(u"token"_s) == code.text;
    // Three wrong codes take trialsLeft from 3 to 0, and then the right one is refused as well.
    // Once confirmed, the right code is accepted again whatever the count, so a client can repeat
    // a request whose reply it lost.
    if (isRight && (code.isConfirmed || code.trialsLeft > 0)) {
        code.isConfirmed = true;
        return std::nullopt;
    }
    code.trialsLeft = std::max(0, code.trialsLeft - 1);
    return errorReply(
        400, rejected, u"Wrong code"_s, {{u"appStatus"_s, 2}, {u"trialsLeft"_s, code.trialsLeft}});
}

quint32 makeAccount(Company& company, const Registration& registration)
{
    auto& account = company.addOrganization(registration.field(u"companyName"_s));
    account.email = registration.field(u"email"_s);
    account.phone = registration.field(u"phone"_s);
    account.password = registration.field(u"password"_s);
    account.changeDirectoryEntry({{u"name"_s, registration.field(u"name"_s)},
        {u"surname"_s, registration.field(u"surname"_s)}});
    // Keeps the part before " (": "Kraków (małopolskie)" becomes "Kraków". Text without it stays
    // whole.
    account.city = registration.field(u"city"_s).section(u" ("_s, 0, 0);
    return account.number;
}

} // namespace

void addCompanyAccounts(Backend& backend)
{
    const auto registrations = std::make_shared<Registrations>();
    Company& company = backend.company;
    Outbox& outbox = backend.outbox;
    const QString path = u"/login/api/companyAccount"_s;
    // Also the reply to e-mail steps that come before the phone is confirmed.
    const auto unknown = errorReply(401, notAuthorized, u"No such registration"_s);
    const auto sendEmail = [&outbox](Registration& registration) {
        // The new code replaces the old one, which stops working, and brings three new trials.
        registration.email = newCode();
        outbox.send(registration.field(u"email"_s),
            u"Your activation code is "_s + registration.email.text);
    };

    backend.rest.route("POST", path, [&company, &outbox, registrations](const Request& request) {
        Registration registration{.form = request.form.queryItems(QUrl::FullyDecoded)};
        const auto invalid = invalidFields(registration);
        if (!invalid.isEmpty()) {
            return errorReply(400, invalidData, u"Invalid fields"_s,
                {{u"appStatus"_s, 1}, {u"invalidFields"_s, QJsonArray::fromStringList(invalid)}});
        }
        if (company.isInUse(registration.field(u"email"_s)))
            return errorReply(400, rejected, u"The address is in use"_s, {{u"appStatus"_s, 4}});

        // The same form sent again keeps its registration and token instead of adding another. It
        // does get a new phone code, which has to be confirmed even if the previous one was.
        auto known = std::ranges::find(*registrations, registration.form, &Registration::form);
        if (known == registrations->end()) {
            registration.token = QUuid::createUuid().toString(QUuid::Id128);
            known = registrations->insert(known, registration);
        }
        known->phone = newCode();
        outbox.send(known->field(u"phone"_s), u"Your code is "_s + known->phone.text);
        return jsonReply({{u"authorizationToken"_s, known->token}});
    });
    backend.rest.route("POST", path + u"/confirmPhone"_s, [=](const Request& request) {
        auto* registration = registrationOf(*registrations, request);
        if (!registration)
            return unknown;
        // Must be read before refusal(), which sets isConfirmed. Only the first confirmation sends
        // the e-mail; a repeated one would otherwise replace the code that the person may be
        // typing in.
        const bool isFirst = !registration->phone.isConfirmed;
        if (const auto reply = refusal(registration->phone, request))
            return *reply;
        if (isFirst)
            sendEmail(*registration);
        return Reply{.body = {}};
    });
    backend.rest.route("GET", path + u"/resendEmail"_s, [=](const Request& request) {
        auto* registration = registrationOf(*registrations, request);
        if (!registration || !registration->phone.isConfirmed)
            return unknown;
        sendEmail(*registration);
        return Reply{.body = {}};
    });
    backend.rest.route("POST", path + u"/confirmEmail"_s, [=, &company](const Request& request) {
        auto* registration = registrationOf(*registrations, request);
        if (!registration || !registration->phone.isConfirmed)
            return unknown;
        if (const auto reply = refusal(registration->email, request))
            return *reply;
        // Repeating the request returns the number of the existing account instead of creating a
        // second organization.
        if (registration->number == 0)
            registration->number = makeAccount(company, *registration);
        return jsonReply({{u"qvNr"_s, qint64(registration->number)}});
    });
}
