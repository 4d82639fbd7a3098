#pragma once

#include "core/async/clock.h"
#include "core/async/newest_request.h"
#include "core/domain/open_interlocutor.h"
#include "core/state/state_holder.h"
#include "core/ui/lists/keyed_list_model.h"
#include "feature/contacts/presentation/list/contact_row.h"
#include "feature/conversations/domain/create_group_conversation.h"

class ContactRowsModel : public KeyedListModel<ContactRow, &ContactRow::place> {
    Q_OBJECT

public:
    using KeyedListModel::KeyedListModel;
};

struct ContactsViewState {
    Q_GADGET
    QML_VALUE_TYPE(contactsViewState)
    Q_PROPERTY(bool isLoading MEMBER isLoading)
    Q_PROPERTY(bool isSearching MEMBER isSearching)
    Q_PROPERTY(bool isChoosing MEMBER isChoosing)
    Q_PROPERTY(bool isCreating MEMBER isCreating)
    Q_PROPERTY(int chosenCount MEMBER chosenCount)
    Q_PROPERTY(QString openId MEMBER openId)
    Q_PROPERTY(int maxDepth MEMBER maxDepth)

public:
    bool isLoading = true;
    bool isSearching = false;
    bool isChoosing = false; // the user is choosing the members of a new group conversation
    bool isCreating = false; // that conversation is being created, and its members are fixed
    int chosenCount = 0;
    QString openId; // id of the open chat or profile
    int maxDepth = 0; // the largest depth of the rows

    bool operator==(const ContactsViewState&) const = default;
};

// The contact tree with its search, and the choice of people for a new group conversation.
class ContactsViewCubit : public StateHolder<ContactsViewState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(ContactsViewState state READ state NOTIFY stateChanged)
    Q_PROPERTY(QAbstractItemModel* rows READ rows CONSTANT)

public:
    explicit ContactsViewCubit(QObject* parent = nullptr);

    QAbstractItemModel* rows() { return &m_rows; }

    // Called after every change of the text. Searches when the user pauses.
    Q_INVOKABLE void addSearchText(const QString& text);
    Q_INVOKABLE void searchContacts(const QString& text);

    // The row of the first found contact. -1 if no found contact is visible.
    Q_INVOKABLE int firstHit() const;
    Q_INVOKABLE void openFirstHit();
    // The name of the contact that openFirstHit() opens.
    Q_INVOKABLE QString firstHitName() const;

    Q_INVOKABLE void toggleContactGroupExpanded(const ContactTreePlace& place);
    Q_INVOKABLE void toggleContactNodeSelection(const ContactTreePlace& place, bool isTicked);
    Q_INVOKABLE void toggleGroupChatSelection();
    Q_INVOKABLE void clearGroupChatSelection();
    Q_INVOKABLE void confirmGroupChatSelection();

Q_SIGNALS:
    void chatOpened(const Interlocutor& interlocutor);
    void groupListed(); // replaces `chatOpened` if the user typed or opened a page during creation
    void groupCreationFailed();
    void searchCleared();
    void searched(); // the rows show the results of a new search

private:
    void buildTree(const std::shared_ptr<const ContactBook>& book);
    void excludeUnreachable();
    void showSoon();
    void show();
    void endSelection();
    std::optional<ContactTreeRow> firstFound() const;
    void createGroup(const QStringList& chosen);

    std::shared_ptr<ContactDirectory> m_directory;
    std::shared_ptr<Clock> m_clock;
    QHash<QString, int> m_memberCounts; // of group conversations
    ContactRowsModel m_rows;
    std::shared_ptr<const ContactTree> m_tree;
    ContactTreeView m_view;
    NewestRequest m_trees;
    bool m_isShowing = false;
    Subscription m_search;
    Subscription m_presences; // only while `isChoosing`
    Subscription m_book;
    Subscription m_members;
    Subscription m_open;
};
