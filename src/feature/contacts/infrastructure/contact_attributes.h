#pragma once

#include "feature/contacts/domain/contact.h"

// The names of attributes' kinds are the same for the service and in the database, but for the id
// of group conversations.

ContactAttribute attributeFromWire(qint64 id, const QString& type, const QString& value);

// A DatabaseError when a flag is neither "true" nor "false".
ContactAttribute attributeFromStore(qint64 id, const QString& type, const QString& value);
QString storedType(const ContactAttribute& attribute);
QString storedValue(const ContactAttribute& attribute);
