/*
 * Collects what a conversation row shows besides its list entry: title, presence, member count,
 * preview and the preview's sender. Subscriptions exist only for the rows last passed to follow,
 * while the values stay in m_known by id. Every value is written through change, which reports
 * real differences only. Call follow before setPreview, because a sender's name is followed only
 * for a followed row.
 */
#include "feature/conversations/presentation/conversation_details.h"

#include <algorithm>

void ConversationDetails::change(
    const QString& id, const std::function<void(ConversationRowDetails&)>& edit)
{
    // Creates an empty entry for a new id. The edit must not add entries to m_known, since that
    // could invalidate this reference.
    ConversationRowDetails& details = m_known[id];
    const ConversationRowDetails before = details;
    edit(details);
    // Subscriptions may report the same value again, for example when a row comes back into view;
    // that causes no update.
    if (details != before)
        m_onChange();
}

ConversationDetails::Followed ConversationDetails::startFollowing(const Interlocutor& interlocutor)
{
    const QString id = interlocutor.id;
    Followed followed;
    // The listener may run before followDisplayName returns, so it writes to m_known and doesn't
    // need the entry in m_followed.
    followed.title = m_profiles->followDisplayName(interlocutor, [this, id](const QString& name) {
        change(id, [&](auto& details) { details.title = name.isEmpty() ? id : name; });
    });
    if (interlocutor.type == InterlocutorType::user) {
        followed.presence = m_profiles->followPresence(id, [this, id](PresenceStatus status) {
            change(id, [&](auto& details) { details.status = status; });
        });
        return followed;
    }
    change(id, [](auto& details) { details.status = PresenceStatus::conference; });
    followed.members = m_conferences->watchConferenceInfo(id).subscribe(
        [this, id](const std::optional<ConferenceInfo>& info) {
            // One is added to the size of the list: 3 listed members give 4, and missing
            // information gives 1.
            const int others = info ? int(info->members.size()) : 0;
            change(id, [&](auto& details) { details.memberCount = others + 1; });
        });
    return followed;
}

void ConversationDetails::follow(const QList<Interlocutor>& inView)
{
    std::map<QString, Followed> next;
    for (const Interlocutor& interlocutor : inView) {
        // Moves the running subscriptions of rows that stay in view instead of starting them
        // again.
        auto known = m_followed.extract(interlocutor.id);
        if (known)
            next.insert(std::move(known));
        else
            next.emplace(interlocutor.id, startFollowing(interlocutor));
    }
    // Ends the subscriptions of the rows that weren't moved to the new map.
    m_followed = std::move(next);
}

void ConversationDetails::setPreview(const QString& id, std::optional<ConversationPreview> preview)
{
    // Must be read before the preview is moved into the details below. Empty means that there is
    // no preview or that it names no sender.
    const QString sender = preview ? preview->sender.value_or(QString()) : QString();
    change(id, [&](auto& details) {
        details.preview = std::move(preview);
        if (sender.isEmpty())
            details.senderName.clear();
    });
    const auto row = m_followed.find(id);
    // A row out of view keeps its preview without following the sender. For the same sender the
    // running subscription stays.
    if (row == m_followed.end() || row->second.senderId == sender)
        return;
    row->second.senderId = sender;
    // Ends the old subscription first, so that the former sender's name can't overwrite the new
    // one.
    row->second.sender = {};
    if (sender.isEmpty())
        return;
    row->second.sender = m_profiles->followDisplayName(
        {sender, InterlocutorType::user}, [this, id, sender](const QString& name) {
            change(id, [&](auto& details) { details.senderName = name.isEmpty() ? sender : name; });
        });
}
