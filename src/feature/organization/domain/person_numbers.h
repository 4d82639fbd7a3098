#pragma once

#include "core/async/stream.h"
#include "feature/organization/domain/organization_user_repository.h"

#include <QHash>

// The QV numbers of the company's people, by which their pictures are known. The service is asked
// for each person once, for a few at a time.
class PersonNumbers : public KeptAlive {
    StreamPublisher<qint64> m_learned;

public:
    explicit PersonNumbers(std::shared_ptr<OrganizationUserRepository> people)
        : m_people(std::move(people))
    {
    }

    // The person whose number is known now.
    const Stream<qint64> learned = m_learned;

    // Nothing as long as it isn't known. Empty when the service didn't tell it.
    std::optional<QString> numberOf(qint64 personId) const;

    // Asks for these, in place of those who still wait.
    void ask(std::vector<qint64> people);

    // So that they are asked for once more.
    void forgetFailures();

private:
    Task<> askNext();

    std::shared_ptr<OrganizationUserRepository> m_people;
    QHash<qint64, QString> m_numbers;
    QSet<qint64> m_asked;
    std::vector<qint64> m_waiting; // the last one comes first
};
