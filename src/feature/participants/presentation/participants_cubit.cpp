/*
 * Combines a raw list of participants with names and professions from the contacts and the user's
 * own profile. The sources arrive in no fixed order, so each of them stores its part and calls
 * show(), which builds all rows anew. Subclasses only supply the list through setParticipants();
 * for groups, rowsOf() also decides which removal each row offers.
 */
#include "feature/participants/presentation/participants_cubit.h"

#include "core/api/settled.h"
#include "core/di/service_container.h"

ParticipantsCubit::ParticipantsCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_directory(services().resolve<ContactDirectory>())
    , m_ownNumber(QString::number(services().resolve<SignedInUser>()->number))
{
    m_ownName = m_directory->ownName.subscribe([this](const QString& name) {
        // Must come before show(), which takes the name in the user's own row from the state.
        emit(name.isEmpty() ? m_ownNumber : name);
        show();
    });
    m_contacts = m_directory->book.subscribe([this](const auto&) { show(); });
    deliver(settled(services().build<LoadOwnPublicProfileUseCase>()(),
                "Error while fetching user profession"),
        this, [this](const ApiResult<PublicProfile>& profile) {
            // Without the profile, the user's row simply has no profession.
            if (!profile)
                return;
            m_ownProfession = profile->profession;
            show();
        });
}

void ParticipantsCubit::setParticipants(std::vector<ParticipantRow> participants)
{
    if (participants == m_participants)
        return;
    m_participants = std::move(participants);
    show();
}

void ParticipantsCubit::show()
{
    // A copy, so that m_participants keeps the names it was given. If a contact is deleted, the
    // next call falls back to that name, or to the number if there is none.
    std::vector<ParticipantRow> rows = m_participants;
    for (ParticipantRow& row : rows) {
        // The own number is checked first, so the user's row doesn't depend on a contact with that
        // number.
        if (row.number == m_ownNumber) {
            row.name = state();
            row.profession = m_ownProfession;
        } else if (const auto contact = m_directory->find({row.number, InterlocutorType::user})) {
            row.name = contactNodeLabel(*contact);
            row.profession = contact->text(ContactAttributeKind::profession).value_or(QString());
        } else if (row.name.isEmpty()) {
            row.name = row.number;
        }
    }
    m_rows.setItems(std::move(rows));
}

// If a group has several administrators, none is marked and the rows offer no removal.
static std::vector<ParticipantRow> rowsOf(const ConferenceInfo& info, const QString& ownNumber)
{
    using enum ParticipantRemovalKind::Type;
    const bool isAdmin = info.isUserAdmin && !info.hasSeveralAdmins;
    const auto offered = [&](ParticipantRemovalKind::Type removal) {
        return info.hasSeveralAdmins ? None : removal;
    };
    // A sole administrator can close the group in the first row and remove people in the others.
    // An ordinary member can leave in the first row, and the others offer nothing.
    std::vector<ParticipantRow> rows{{.number = ownNumber,
        .isAdmin = isAdmin,
        .removal = offered(isAdmin ? UserAdminRemoveGroup : UserSelfRemove)}};
    for (const ConferenceMember& member : info.members) {
        rows.push_back({.number = QString::number(member.userId),
            .isAdmin = member.isAdmin && !info.hasSeveralAdmins,
            .removal = isAdmin ? UserAdminRemoveParticipant : None});
    }
    return rows;
}

void GroupParticipantsCubit::start(const Interlocutor& group)
{
    m_info = services()
                 .resolve<ConferenceInfoLocalRepository>()
                 ->watchConferenceInfo(group.id)
                 .subscribe([this](const std::optional<ConferenceInfo>& info) {
                     // Until the group's details are known, only the user is listed, with no
                     // removal offered.
                     if (info)
                         setParticipants(rowsOf(*info, ownNumber()));
                     else
                         setParticipants({{.number = ownNumber()}});
                 });
}
