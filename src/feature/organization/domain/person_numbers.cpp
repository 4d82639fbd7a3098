#include "feature/organization/domain/person_numbers.h"

static constexpr int mostAtOnce = 4;

std::optional<QString> PersonNumbers::numberOf(qint64 personId) const
{
    const auto known = m_numbers.constFind(personId);
    return known == m_numbers.constEnd() ? std::nullopt : std::optional(*known);
}

void PersonNumbers::ask(std::vector<qint64> people)
{
    m_waiting.assign(people.rbegin(), people.rend());
    while (m_asked.size() < mostAtOnce && !m_waiting.empty())
        std::ignore = askNext();
}

void PersonNumbers::forgetFailures()
{
    m_numbers.removeIf([](const auto& known) { return known.value().isEmpty(); });
}

Task<> PersonNumbers::askNext()
{
    const qint64 id = m_waiting.back();
    m_waiting.pop_back();
    if (m_numbers.contains(id) || m_asked.contains(id))
        co_return;
    m_asked.insert(id);
    const auto person = co_await m_people->getOrganizationPerson(id);
    m_asked.remove(id);
    m_numbers.insert(id, person ? person->qvNumber : QString());
    m_learned.publish(id);
    while (m_asked.size() < mostAtOnce && !m_waiting.empty())
        std::ignore = askNext();
}
