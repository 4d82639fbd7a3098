#pragma once

#include "core/database/tables/contact_tables.h"
#include "feature/contacts/domain/contact.h"

// A DatabaseError when a flag is neither "true" nor "false".
ContactAttribute parseStoredContactAttribute(const ContactAttributeEntityData& row);
