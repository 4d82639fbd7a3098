#pragma once

#include "feature/contacts/domain/contact_list_changes.h"

#include <QJsonObject>

// Parse a reply of the contact list service. Throw an UnreadableReplyFailure if it is invalid.
ContactList parseContactList(const QJsonObject& result);
ContactListChanges parseContactListChanges(const QJsonObject& result);
