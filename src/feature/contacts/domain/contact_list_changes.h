#pragma once

#include "feature/contacts/domain/contact.h"

// The changes of the contact list since an earlier version. A contact or group that is neither
// changed nor unchanged has been removed.
struct ContactListChanges {
    std::vector<ContactGroup> changedGroups;
    std::vector<qint64> unchangedGroups;
    std::vector<Contact> changedContacts;
    std::vector<qint64> unchangedContacts;
    qint64 version = 0;

    bool operator==(const ContactListChanges&) const = default;
};
