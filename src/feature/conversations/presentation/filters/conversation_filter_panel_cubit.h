/*
 * Keeps the inputs of the filter form next to the filter that was last shown. The edited filter is
 * derived from the inputs on demand and not stored, so the two can't drift apart. The cubit holds
 * what QML shouldn't see: the proposed contact and the subscription to the contact's name.
 */
#pragma once

#include "core/state/state_holder.h"
#include "core/ui/avatars/interlocutor_profiles.h"
#include "feature/conversations/domain/search/conversation_search_state.h"

#include <QtQml/qqmlregistration.h>

struct ConversationFilterPanelState {
    Q_GADGET
    QML_VALUE_TYPE(conversationFilterPanelState)
    Q_PROPERTY(bool onlyUnread MEMBER onlyUnread)
    Q_PROPERTY(bool withContact MEMBER withContact)
    Q_PROPERTY(bool selectTimespan MEMBER selectTimespan)
    Q_PROPERTY(QString contactName MEMBER contactName)
    Q_PROPERTY(QString fromText MEMBER fromText)
    Q_PROPERTY(QString toText MEMBER toText)
    Q_PROPERTY(bool hasOption READ hasOption)
    Q_PROPERTY(bool isFilterChanged READ isFilterChanged)

public:
    bool onlyUnread = false;
    // Only the chosen option; filter() looks at the contact itself.
    bool withContact = false;
    // Not read by filter() either, which parses the two texts. Switching the option clears them
    // for that reason.
    bool selectTimespan = false;
    std::optional<Interlocutor> contact = {};
    QString contactName = {};
    // ISO dates such as "2024-05-31", or empty.
    QString fromText = {};
    QString toText = {};
    ConversationFilter applied = {}; // the active filter

    ConversationFilter filter() const; // ignores options without a value
    // Can be true while filter() is still empty, for example when a contact is wanted but not yet
    // chosen.
    bool hasOption() const { return onlyUnread || withContact || selectTimespan; }
    // Compares parsed values: typing "2024-05" into an empty form changes nothing, while
    // "2024-05-31" does.
    bool isFilterChanged() const { return filter() != applied; }

    bool operator==(const ConversationFilterPanelState&) const = default;
};

// The filter of the conversation list while the user edits it.
class ConversationFilterPanelCubit : public StateHolder<ConversationFilterPanelState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(ConversationFilterPanelState state READ state NOTIFY stateChanged)

public:
    // Takes over the filter that is active now; later changes made elsewhere are not followed.
    explicit ConversationFilterPanelCubit(QObject* parent = nullptr);

    Q_INVOKABLE void setOnlyUnreadOption(bool isChosen);
    Q_INVOKABLE void setWithContactOption(bool isChosen);
    Q_INVOKABLE void setSelectTimespanOption(bool isChosen);
    Q_INVOKABLE void setFromDateText(const QString& text);
    Q_INVOKABLE void setToDateText(const QString& text);
    Q_INVOKABLE void chooseFilterContact(const Interlocutor& contact);
    // Sets the first match for the typed name. It is used if the user chooses no contact.
    Q_INVOKABLE void proposeFilterContact(const Interlocutor& contact) { m_proposed = contact; }
    Q_INVOKABLE void clearFilterContact();

    Q_INVOKABLE void applyConversationFilter();
    Q_INVOKABLE void clearConversationFilters();

private:
    void show(const ConversationFilter& filter);

    std::shared_ptr<ConversationSearchState> m_search;
    std::shared_ptr<InterlocutorProfiles> m_profiles;
    // Kept out of the state, so a proposal alone doesn't make isFilterChanged() true.
    std::optional<Interlocutor> m_proposed;
    Subscription m_contactName;
};
