/*
 * Calls the listener once with a person's id, but for a group again whenever its stored
 * information is reported.
 */
#include "feature/conversations/infrastructure/number_profiles.h"

static QString nameOf(const ConferenceInfo& info)
{
    static constexpr qsizetype mostNumbers = 20; // more than any title has room for
    QStringList numbers;
    // first() needs a count within the list, hence the cap: 3 members give 3 numbers, 50 give 20.
    for (const ConferenceMember& member :
        info.members.first(std::min(info.members.size(), mostNumbers)))
        numbers.append(QString::number(member.userId));
    return numbers.join(QStringLiteral(", "));
}

Subscription NumberProfiles::followDisplayName(
    const Interlocutor& interlocutor, std::function<void(const QString&)> listener)
{
    if (interlocutor.type == InterlocutorType::user) {
        listener(interlocutor.id);
        return {};
    }
    return m_conferences->watchConferenceInfo(interlocutor.id)
        .subscribe([id = interlocutor.id, listener = std::move(listener)](
                       const std::optional<ConferenceInfo>& info) {
            // Without information or members, the group's own id is the title, so the name isn't
            // blank.
            listener(info && !info->members.isEmpty() ? nameOf(*info) : id);
        });
}
