/*
 * Serves the settings of an account, which its owner can read with GET and change with PUT. Values
 * are stored by name in account.settings, and a default stands in for a missing one only while a
 * reply is built. Both routes answer with the complete list from slotOf(), so after a change the
 * client gets the resulting state.
 */
#include "services.h"

#include <QJsonArray>
#include <QJsonDocument>

using namespace Qt::StringLiterals;

// `value` is the default for a setting that isn't stored as a string. "modified" tells whether
// something is stored, not whether it differs: storing "ON" where "ON" is the default still gives
// "true". It is a string, not a JSON boolean.
static QJsonObject switchOf(const Account& account, const QString& name, const QString& title,
    const QString& value = u"ON"_s)
{
    return {{u"type"_s, u"switch"_s}, {u"name"_s, name}, {u"title"_s, title},
        {u"help"_s, QString()}, {u"value"_s, account.settings.value(name).toString(value)},
        {u"modified"_s, account.settings.contains(name) ? u"true"_s : u"false"_s}};
}

static Reply slotOf(const Account& account)
{
    const QJsonObject privacy{{u"type"_s, u"group"_s}, {u"name"_s, u"privacy"_s},
        {u"title"_s, u"Prywatność"_s}, {u"help"_s, QString()},
        {u"items"_s,
            QJsonArray{
                switchOf(account, u"im_read_status"_s, u"Status widoczny dla wszystkich"_s)}}};
    return jsonReply({{u"settings"_s,
        QJsonArray{switchOf(account, u"im_privacy"_s, u"Profil publiczny"_s), privacy,
            QJsonObject{{u"type"_s, u"link"_s}, {u"name"_s, u"im_blocked"_s}},
            switchOf(
                account, u"terms_commercial_england"_s, u"Informacje handlowe"_s, u"OFF"_s)}}});
}

void addAccountSettings(Backend& backend)
{
    const auto path = u"/accountSettings/settings/user,(\\d+)/slot,virdan-settings"_s;
    // Null stands both for a missing caller and for somebody else's number, and both get the same
    // 401. The numbers are compared as text, so "0123" isn't 123. The route handlers copy this
    // lambda, so it may refer to `backend` but not to locals of this function.
    const auto ownerOf = [&](const Request& request) {
        auto* caller = backend.callerOf(request);
        return caller && QString::number(caller->number) == request.parts[0] ? caller : nullptr;
    };
    const auto refusal = [] { return errorReply(401, notAuthorized, u"Not the caller's"_s); };

    backend.rest.route("GET", path, [=](const Request& request) {
        const auto* account = ownerOf(request);
        return account ? slotOf(*account) : refusal();
    });
    backend.rest.route("PUT", path, [=, &backend](const Request& request) {
        auto* account = ownerOf(request);
        if (!account)
            return refusal();
        // Only the names in the body are changed; {"im_privacy": "OFF"} leaves the rest alone. A
        // body that isn't a JSON object gives an empty one, and the reply is then the unchanged
        // settings.
        const auto changes = QJsonDocument::fromJson(request.body).object();
        for (auto change = changes.begin(); change != changes.end(); ++change)
            account->settings[change.key()] = change.value();
        backend.company.changed();
        return slotOf(*account);
    });
}
