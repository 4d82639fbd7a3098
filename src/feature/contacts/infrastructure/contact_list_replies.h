#pragma once

#include "feature/contacts/domain/contact_list_changes.h"

#include <QJsonObject>

// How the contact list service writes the list. What can't be read is an UnreadableReplyFailure.
ContactList parseContactList(const QJsonObject& result);
ContactListChanges parseContactListChanges(const QJsonObject& result);
