#pragma once

#include "feature/contacts/domain/contact.h"

// The service and the database use the same names for the kinds of attributes, except for
// `conferenceId`.

ContactAttribute attributeFromWire(qint64 id, const QString& type, const QString& value);

// Throws a DatabaseError if a flag is neither "true" nor "false".
ContactAttribute attributeFromStore(qint64 id, const QString& type, const QString& value);
QString storedType(const ContactAttribute& attribute);
QString storedValue(const ContactAttribute& attribute);
