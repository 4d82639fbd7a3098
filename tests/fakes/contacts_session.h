#pragma once

#include "await.h"
#include "core/async/race.h"
#include "core/di/service_container.h"
#include "core/domain/open_interlocutor.h"
#include "core/domain/router_location_holder.h"
#include "fakes/fake_clock.h"
#include "fakes/fake_qv_client.h"
#include "fakes/opened_pages.h"
#include "feature/contacts/domain/contact_edits.h"
#include "feature/contacts/domain/contact_invitations.h"
#include "feature/contacts/domain/public_profile.h"
#include "feature/contacts/infrastructure/contact_profiles.h"
#include "feature/profile/domain/wallet_repository.h"

// Records all changes and returns `answer` for them.
class RecordedEdits : public ContactEdits {
public:
    // One line for each edit, in the order in which they ran, such as "add 678" or "remove 678".
    QStringList made;
    ApiResult<> answer;

    Task<ApiResult<>> addContact(QString number, bool /*isInvited*/) override
    {
        return record(QStringLiteral("add ") + number);
    }
    Task<ApiResult<>> addConferenceContact(QString name, QString conferenceId) override
    {
        // The id comes first although it is the second parameter: the name "Sales" with the id
        // "c1" gives "add c1 as Sales".
        return record(QStringLiteral("add %1 as %2").arg(conferenceId, name));
    }
    Task<ApiResult<>> removeContact(Interlocutor interlocutor) override
    {
        return record(QStringLiteral("remove ") + interlocutor.id);
    }
    Task<ApiResult<>> setContactFavourite(Interlocutor interlocutor, bool isFavourite) override
    {
        // The flag is written as a number, so marking 678 as a favourite gives "favour 678 1" and
        // unmarking it gives "favour 678 0".
        return record(QStringLiteral("favour %1 %2").arg(interlocutor.id).arg(isFavourite));
    }
    Task<ApiResult<>> renameContact(Interlocutor interlocutor, QString newName) override
    {
        // Both values go into one arg() call, so a "%2" inside the first one isn't taken for a
        // placeholder.
        return record(QStringLiteral("call %1 %2").arg(interlocutor.id, newName));
    }

private:
    Task<ApiResult<>> record(QString edit)
    {
        // Recorded before the result is returned, so an edit that fails is listed too. `answer` is
        // copied and stays in force for later edits until the test changes it.
        made.append(edit);
        co_return answer;
    }
};

// Holds the pending invitations that the test sets and records how they are answered. Answering
// doesn't take an invitation off the pending list; for that, the test calls give() with a shorter
// one.
class FakeInvitations : public ContactInvitations {
public:
    QStringList answers;
    ApiResult<> answer;

    void give(const QList<ContactInvitation>& invitations) const { m_pending.set(invitations); }
    // Unlike give(), this also reports the invitations as newly arrived. The pending list is set
    // first, so whoever reacts to the arrival already finds them there.
    void announce(const QList<ContactInvitation>& invitations) const
    {
        give(invitations);
        m_arrived.set(invitations);
    }

    Task<ApiResult<>> acceptContactInvitation(ContactInvitation invitation) override
    {
        answers.append(QStringLiteral("accept ") + invitation.notificationId);
        co_return answer;
    }
    Task<ApiResult<>> rejectContactInvitation(ContactInvitation invitation) override
    {
        answers.append(QStringLiteral("reject ") + invitation.notificationId);
        co_return answer;
    }
};

// Gives the same profile for whichever number is asked.
class FakePublicProfiles : public PublicProfileRepository {
public:
    // Until the test sets a profile, requests fail as not found.
    ApiResult<PublicProfile> profile = PublicProfileNotFoundFailure();
    std::optional<Promise<ApiResult<PublicProfile>>> slow; // if set, the next request waits for it

    Task<ApiResult<PublicProfile>> fetchPublicProfile(
        QString /*number*/, WhenOffline /*whenOffline*/) override
    {
        // Taking the promise out makes just one request wait; later ones get `profile` at once.
        // The test must keep its own copy of the promise to complete it, because `slow` is empty
        // from here on.
        if (const auto answer = std::exchange(slow, std::nullopt))
            co_return co_await *answer;
        co_return profile;
    }
};

// Reports that no wallet is active and returns an empty QR code, both as successes.
class EmptyWallets : public WalletRepository {
public:
    Task<ApiResult<bool>> isWalletActive(QString /*number*/) override { co_return false; }
    Task<ApiResult<QByteArray>> fetchWalletQr(QString /*number*/) override
    {
        co_return QByteArray();
    }
};

// Adds no way to choose a chat, so the initial state of the base class stays.
class NoOpenInterlocutor : public OpenInterlocutorHolder { };

// Registers the services that the views of contacts need while a user is signed in. The test sets
// the data.
class ContactsSession {
public:
    ContactsSession()
    {
        ServiceContainer& all = services();
        client->set(QVConnectionState::connected);
        client->set(QVAuthState::authenticated);
        // The type in angle brackets is the one under which the service is registered. Where it is
        // left out, as for `user`, that is the object's own type.
        all.substitute<QVClient>(client);
        all.substitute<Clock>(clock);
        all.substitute(user);
        all.substitute(directory);
        all.substitute<ContactEdits>(edits);
        all.substitute<ContactInvitations>(invitations);
        all.substitute<PublicProfileRepository>(profiles);
        all.substitute<WalletRepository>(std::make_shared<EmptyWallets>());
        all.substitute<ExternalUrlOpener>(pages);
        all.substitute<OpenInterlocutorHolder>(std::make_shared<NoOpenInterlocutor>());
        all.substitute(router);
        all.substitute(conferences);
        // Gets the same directory and conference repository that are registered above, so the
        // profiles and the views work on the same data.
        all.substitute<InterlocutorProfiles>(
            std::make_shared<ContactProfiles>(directory, conferences, QString(), 12345));
    }
    ~ContactsSession() { services().clear(); }
    Q_DISABLE_COPY_MOVE(ContactsSession)

    static Contact person(qint64 number, const QString& name, std::vector<qint64> groups)
    {
        // The number serves both as the contact's id and as its qvNumber: person(7, "Anna", {1})
        // has the id 7, the number "7", the name "Anna" and the group 1.
        return {.contactId = number,
            .groupIds = std::move(groups),
            .attributes
            = {{.kind = ContactAttributeKind::qvNumber, .value = QString::number(number)},
                {.kind = ContactAttributeKind::showName, .value = name}}};
    }

    // Advances the clock. The server replies to pings, but to nothing else.
    void advanceWithoutReplies(std::chrono::milliseconds duration) const
    {
        // Timers that fall due in this period run before the pong is reported.
        clock->advance(duration);
        client->set(QVPingPongState::pongReceived);
    }

    void setList(ContactList list) const
    {
        // Replaces the whole book; contacts from an earlier call aren't kept.
        directory->setBook(std::make_shared<ContactBook>(std::move(list), std::vector<Contact>()));
    }

    const std::shared_ptr<FakeQVClient> client = std::make_shared<FakeQVClient>();
    const std::shared_ptr<FakeClock> clock = std::make_shared<FakeClock>();
    const std::shared_ptr<ContactDirectory> directory = std::make_shared<ContactDirectory>();
    const std::shared_ptr<RecordedEdits> edits = std::make_shared<RecordedEdits>();
    const std::shared_ptr<FakeInvitations> invitations = std::make_shared<FakeInvitations>();
    const std::shared_ptr<FakePublicProfiles> profiles = std::make_shared<FakePublicProfiles>();
    const std::shared_ptr<RouterLocationHolder> router = std::make_shared<RouterLocationHolder>();
    const std::shared_ptr<OpenedPages> pages = std::make_shared<OpenedPages>();

    const std::shared_ptr<SignedInUser> user = std::make_shared<SignedInUser>(12345);
    // Has no path, so each session starts with its own database in memory.
    const std::shared_ptr<LocalDatabase> database = await(LocalDatabase::open({}, {}));
    // Must stay below `database` and `user`, since it is built from both.
    const std::shared_ptr<ConferenceInfoLocalRepository> conferences
        = std::make_shared<ConferenceInfoLocalRepository>(database, user);
};
