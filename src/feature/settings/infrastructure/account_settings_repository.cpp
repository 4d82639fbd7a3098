/*
 * Loads and saves the switches of the user's account at one address, with GET and PUT. Both
 * replies go through the same parser, which flattens the list of entries and picks three switches
 * by name. So a save gives back the settings that the server answered with, not the ones that were
 * sent.
 */
#include "feature/settings/domain/account_settings_repository.h"

using namespace Qt::StringLiterals;

static const QString privacy = u"im_privacy"_s;
static const QString readStatus = u"im_read_status"_s;
static const QString commercialConsent = u"terms_commercial_england"_s;

// Finds the settings among the switches of the list and of its groups. Ignores all other entries.
static UserSettings userSettingsFromEntries(const QJsonArray& entries)
{
    QHash<QString, bool> switches;
    const auto add = [&](const QJsonValue& entry) {
        if (entry[u"type"_s] != u"switch"_s)
            return;
        const JsonFields fields(entry.toObject());
        const QString name = fields.text(u"name"_s);
        if (!switches.contains(name)) // the first switch with this name counts
            switches.insert(name, fields.text(u"value"_s) == u"ON"_s);
    };
    for (const QJsonValue entry : entries) {
        if (entry[u"type"_s] != u"group"_s) {
            add(entry);
            continue;
        }
        // Groups are searched one level deep: a group inside a group is no switch, so `add`
        // ignores it.
        for (const QJsonValue item : JsonFields(entry.toObject()).array(u"items"_s))
            add(item);
    }

    const auto isOn = [&](const QString& name) {
        const auto found = switches.constFind(name);
        // A missing switch fails the whole reply instead of counting as off. A switch with a value
        // other than ON does count as off.
        if (found == switches.constEnd())
            throw UnreadableReplyFailure(u"There is no setting "_s + name);
        return *found;
    };
    // The values are assigned by position, so their order matters; swapped ones would still
    // compile.
    return {isOn(privacy), isOn(readStatus), isOn(commercialConsent)};
}

static UserSettings settingsOfSlot(const QJsonObject& result)
{
    return userSettingsFromEntries(JsonFields(result).array(u"settings"_s));
}

ApiRequest AccountSettingsRepository::request(const QByteArray& method) const
{
    return {.method = method,
        .path = {u"settings"_s, u"user,%1"_s.arg(m_user.number), u"slot,virdan-settings"_s}};
}

Task<ApiResult<UserSettings>> AccountSettingsRepository::load()
{
    return m_http.send(request("GET"), settingsOfSlot);
}

Task<ApiResult<UserSettings>> AccountSettingsRepository::save(UserSettings settings)
{
    const auto text = [](bool isOn) { return isOn ? u"ON"_s : u"OFF"_s; };
    ApiRequest put = request("PUT");
    put.whenOffline = WhenOffline::waits;
    // The body maps names straight to ON or OFF, unlike the reply, which is a list of entries.
    put.body
        = QJsonObject{{privacy, text(settings.privacy)}, {readStatus, text(settings.readStatus)},
            {commercialConsent, text(settings.commercialConsent)}};
    return m_http.send(std::move(put), settingsOfSlot);
}
