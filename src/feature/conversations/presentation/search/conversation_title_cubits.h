#pragma once

#include "core/state/state_holder.h"
#include "core/ui/avatars/interlocutor_profiles.h"
#include "feature/conversations/domain/conference_info.h"

#include <QtQml/qqmlregistration.h>

struct SearchHitTitle {
    Q_GADGET
    QML_VALUE_TYPE(searchHitTitle)
    Q_PROPERTY(QString title MEMBER title)
    Q_PROPERTY(int memberCount MEMBER memberCount)
    Q_PROPERTY(QString senderName MEMBER senderName)

public:
    QString title;
    int memberCount = 0; // of a group, including the user
    QString senderName = {}; // of a message; empty for the signed-in user

    bool operator==(const SearchHitTitle&) const = default;
};

// The title of the conversation that a search result belongs to.
class SearchHitTitleCubit : public StateHolder<SearchHitTitle> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(SearchHitTitle state READ state NOTIFY stateChanged)

public:
    explicit SearchHitTitleCubit(QObject* parent = nullptr);

    Q_INVOKABLE void startSearchHitTitle(const Interlocutor& interlocutor);

protected:
    std::shared_ptr<InterlocutorProfiles> m_profiles;

private:
    std::shared_ptr<ConferenceInfoLocalRepository> m_conferences;
    Interlocutor m_interlocutor;
    Subscription m_name;
    Subscription m_members;
};

// Also provides the name of a found message's sender.
class ConversationTitleCubit : public SearchHitTitleCubit {
    Q_OBJECT
    QML_ELEMENT

public:
    explicit ConversationTitleCubit(QObject* parent = nullptr);

    Q_INVOKABLE void startConversationTitle(
        const Interlocutor& interlocutor, const QString& senderId);

private:
    QString m_ownNumber;
    Subscription m_sender;
};
