/*
 * Loads numbers with at most four requests under way. request() fills the free places from the
 * waiting list, and each finished request fills them again until the list is empty.
 */
#include "feature/organization/domain/person_numbers.h"

static constexpr int maxAtOnce = 4;

std::optional<QString> PersonNumbers::numberOf(qint64 personId) const
{
    const auto known = m_numbers.constFind(personId);
    return known == m_numbers.constEnd() ? std::nullopt : std::optional(*known);
}

void PersonNumbers::request(std::vector<qint64> people)
{
    // Reversed so that pop_back() keeps the caller's order: 7, 8, 9 is stored as 9, 8, 7, and 7
    // goes first.
    m_waiting.assign(people.rbegin(), people.rend());
    while (m_requested.size() < maxAtOnce && !m_waiting.empty())
        std::ignore = requestNext();
}

void PersonNumbers::forgetFailures()
{
    m_numbers.removeIf([](const auto& known) { return known.value().isEmpty(); });
}

Task<> PersonNumbers::requestNext()
{
    const qint64 id = m_waiting.back();
    m_waiting.pop_back();
    if (m_numbers.contains(id) || m_requested.contains(id))
        co_return;
    m_requested.insert(id);
    const auto person = co_await m_people->getOrganizationPerson(id);
    m_requested.remove(id);
    // A failure is stored as an empty number, which prevents another request until
    // forgetFailures().
    m_numbers.insert(id, person ? person->qvNumber : QString());
    m_loaded.publish(id);
    while (m_requested.size() < maxAtOnce && !m_waiting.empty())
        std::ignore = requestNext();
}
