#pragma once

#include "core/domain/signed_in_user.h"
#include "core/state/state_holder.h"
#include "core/ui/lists/keyed_list_model.h"
#include "feature/contacts/domain/contact_directory.h"
#include "feature/contacts/domain/public_profile.h"
#include "feature/conversations/domain/conference_info.h"
#include "feature/participants/domain/remove_participant.h"

struct ParticipantRow {
    Q_GADGET
    QML_VALUE_TYPE(participantRow)
    Q_PROPERTY(QString number MEMBER number)
    Q_PROPERTY(QString name MEMBER name)
    Q_PROPERTY(QString profession MEMBER profession)
    Q_PROPERTY(bool isAdmin MEMBER isAdmin)
    Q_PROPERTY(ParticipantRemovalKind::Type removal MEMBER removal)

public:
    QString number;
    QString name;
    QString profession;
    bool isAdmin = false; // the group's only administrator
    ParticipantRemovalKind::Type removal = ParticipantRemovalKind::None; // offered by the row

    bool operator==(const ParticipantRow&) const = default;
};

class ParticipantRowsModel : public KeyedListModel<ParticipantRow, &ParticipantRow::number> {
    Q_OBJECT

public:
    using KeyedListModel::KeyedListModel;
};

// The participants of a group or a call, with the signed-in user first. The state is the user's own
// name, or the number while the name isn't known.
class ParticipantsCubit : public StateHolder<QString> {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("")
    Q_PROPERTY(QString state READ state NOTIFY stateChanged)
    Q_PROPERTY(QAbstractItemModel* rows READ rows CONSTANT)

public:
    QAbstractItemModel* rows() { return &m_rows; }

protected:
    explicit ParticipantsCubit(QObject* parent);

    // The signed-in user must be the first one. Names are only used for people who aren't contacts.
    void setParticipants(std::vector<ParticipantRow> participants);

    QString ownNumber() const { return m_ownNumber; }

private:
    void show();

    std::shared_ptr<ContactDirectory> m_directory;
    QString m_ownNumber;
    QString m_ownProfession;
    std::vector<ParticipantRow> m_participants;
    ParticipantRowsModel m_rows;
    Subscription m_ownName;
    Subscription m_contacts;
};

// The members of a group conversation.
class GroupParticipantsCubit : public ParticipantsCubit {
    Q_OBJECT
    QML_ELEMENT

public:
    explicit GroupParticipantsCubit(QObject* parent = nullptr)
        : ParticipantsCubit(parent)
    {
    }

    Q_INVOKABLE void start(const Interlocutor& group);

private:
    Subscription m_info;
};
