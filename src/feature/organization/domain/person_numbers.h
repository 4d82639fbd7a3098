#pragma once

#include "core/async/stream.h"
#include "feature/organization/domain/organization_user_repository.h"

#include <QHash>

// The QV numbers of the company's people, which are needed for their avatars. Each number is
// requested once, and only a few at a time.
class PersonNumbers : public KeptAlive {
    StreamPublisher<qint64> m_loaded;

public:
    explicit PersonNumbers(std::shared_ptr<OrganizationUserRepository> people)
        : m_people(std::move(people))
    {
    }

    // Publishes the id of each person whose request has finished, even if it failed.
    const Stream<qint64> loaded = m_loaded;

    // Null until the number is loaded. Empty if the request failed.
    std::optional<QString> numberOf(qint64 personId) const;

    // Requests the numbers of these people. Drops requests of earlier calls that haven't been sent.
    void request(std::vector<qint64> people);

    // Lets failed requests be repeated.
    void forgetFailures();

private:
    Task<> requestNext();

    std::shared_ptr<OrganizationUserRepository> m_people;
    QHash<qint64, QString> m_numbers;
    QSet<qint64> m_requested;
    std::vector<qint64> m_waiting; // the last one is requested first
};
