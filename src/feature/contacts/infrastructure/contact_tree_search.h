/*
 * Declares the search that `follow` starts for one text; it keeps the directory whose book is
 * searched, and the returned subscription ends the search when released.
 */
#pragma once

#include "feature/contacts/domain/contact_directory.h"
#include "feature/conversations/domain/search/contact_search.h"

// Searches the contact tree in a background thread.
class ContactTreeSearch : public ContactSearch {
public:
    explicit ContactTreeSearch(std::shared_ptr<ContactDirectory> directory)
        : m_directory(std::move(directory))
    {
    }

    Subscription follow(
        const QString& text, std::function<void(const QList<FoundContact>&)> listener) override;

private:
    std::shared_ptr<ContactDirectory> m_directory;
};
