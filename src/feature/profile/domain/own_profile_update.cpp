/*
 * Turns the changes into the request body, leaving out fields without a value.
 */
#include "feature/profile/domain/own_profile_update.h"

using namespace Qt::StringLiterals;

QJsonObject OwnProfileUpdate::toJson() const
{
    QJsonObject json;
    const auto add = [&](const QString& key, const std::optional<QString>& text, bool canBeEmpty) {
        // Blank text is left out or sent to clear the field, depending on `canBeEmpty`. Other text
        // is sent untrimmed.
        if (text && (canBeEmpty || !text->trimmed().isEmpty()))
            json[key] = *text;
    };
    add(u"name"_s, name, false);
    add(u"surname"_s, surname, true);
    // "31/12/1999" becomes "1999-12-31T00:00:00Z"; an empty or invalid date is left out.
    if (const QDate day = QDate::fromString(birth, u"dd/MM/yyyy"_s); day.isValid())
        json[u"birth"_s] = day.toString(Qt::ISODate) + u"T00:00:00Z"_s;
    add(u"city"_s, city, false);
    if (gender)
        json[u"gender"_s] = int(*gender);
    add(u"phone"_s, phone, true);
    add(u"email"_s, email, true);
    return json;
}
