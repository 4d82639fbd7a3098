/*
 * Follows the names and member count behind a search result, so the title stays current. Ids stand
 * in until a name arrives or when it is empty. Starting with another conversation replaces the
 * earlier subscriptions.
 */
#include "feature/conversations/presentation/search/conversation_title_cubits.h"

#include "core/di/service_container.h"

SearchHitTitleCubit::SearchHitTitleCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_profiles(services().resolve<InterlocutorProfiles>())
    , m_conferences(services().resolve<ConferenceInfoLocalRepository>())
{
}

void SearchHitTitleCubit::startSearchHitTitle(const Interlocutor& interlocutor)
{
    if (interlocutor == m_interlocutor)
        return;
    m_interlocutor = interlocutor;
    // Needed here because a single user returns before the assignment below, and the old group's
    // count would keep arriving.
    m_members = {};
    emit({.title = interlocutor.id});
    m_name = m_profiles->followDisplayName(interlocutor, [this](const QString& name) {
        change([&](auto& next) { next.title = name.isEmpty() ? m_interlocutor.id : name; });
    });
    if (!interlocutor.isConference())
        return;
    m_members = m_conferences->watchConferenceInfo(interlocutor.id)
                    .subscribe([this](const std::optional<ConferenceInfo>& info) {
                        // The list leaves out the user: 4 others give 5, and an unknown group
                        // gives 1.
                        const int others = info ? int(info->members.size()) : 0;
                        change([&](auto& next) { next.memberCount = others + 1; });
                    });
}

ConversationTitleCubit::ConversationTitleCubit(QObject* parent)
    : SearchHitTitleCubit(parent)
    , m_ownNumber(QString::number(services().resolve<SignedInUser>()->number))
{
}

void ConversationTitleCubit::startConversationTitle(
    const Interlocutor& interlocutor, const QString& senderId)
{
    // Goes first, as it may replace the whole state, including the sender.
    startSearchHitTitle(interlocutor);
    m_sender = {};
    // Needed as well, because the call above changes nothing for the same conversation.
    change([](auto& next) { next.senderName.clear(); });
    if (senderId == m_ownNumber)
        return;
    m_sender = m_profiles->followDisplayName(
        {senderId, InterlocutorType::user}, [this, senderId](const QString& name) {
            change([&](auto& next) { next.senderName = name.isEmpty() ? senderId : name; });
        });
}
