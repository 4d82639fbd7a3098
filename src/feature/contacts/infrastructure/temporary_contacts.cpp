/*
 * Keeps people from conversations and groups who aren't in the contact list as temporary contacts,
 * with their presence and public profiles. `start` connects the streams: changes of the book, the
 * conversations or the members lead to `addStrangers`, which passes new numbers to `add` for
 * storing. The store in turn reports outdated profiles to `fetchProfiles`, and `fetchNext`
 * downloads and stores them. `m_checked` and `m_requestedVersions` remember what was already
 * handled, so that repeated reports don't repeat the work.
 */
#include "feature/contacts/infrastructure/temporary_contacts.h"

#include "core/log/log.h"
#include "feature/contacts/infrastructure/rest_public_directory.h"

// The limit on `fetchNext` loops that run at the same time.
static constexpr int maxRunningFetches = 4;

TemporaryContacts::TemporaryContacts(std::shared_ptr<QVClient> client,
    std::shared_ptr<ContactStore> store, std::shared_ptr<ContactDirectory> directory,
    std::shared_ptr<ConversationList> conversations,
    std::shared_ptr<ConferenceInfoLocalRepository> groups,
    std::shared_ptr<PublicProfileRepository> profiles, const std::shared_ptr<SignedInUser>& user)
    : m_client(std::move(client))
    , m_store(std::move(store))
    , m_directory(std::move(directory))
    , m_conversations(std::move(conversations))
    , m_groups(std::move(groups))
    , m_profiles(std::move(profiles))
    , m_ownNumber(user->number)
{
}

Subscription TemporaryContacts::start()
{
    return {
        m_client->authState.subscribe([this](QVAuthState state) {
            if (state == QVAuthState::signedOut)
                std::ignore = m_store->clearTemporaryContacts();
        }),
        m_client->live.number.subscribe([this](int connection) {
            if (connection != 0)
                update();
        }),
        m_directory->book.subscribe([this](const auto&) {
            // A new book can turn a contact into a stranger or the reverse, so earlier checks no
            // longer hold. This must come before the two calls, which skip those already checked.
            m_checked.clear();
            addInterlocutors();
            addMembers();
        }),
        m_conversations->conversations.subscribe([this](const auto&) { addInterlocutors(); }),
        m_groups->watchMembers().subscribe([this](const std::vector<Interlocutor>& members) {
            // Kept because a change of the book checks the members again without a new report from
            // the database.
            m_members = members;
            addMembers();
        }),
        m_store->watchOutdatedProfiles().subscribe(
            [this](const std::vector<OutdatedProfile>& outdated) { fetchProfiles(outdated); }),
    };
}

// Called for each connection number other than 0. Presence is asked for at once, while clearing
// the two memories takes effect when the streams next report people or outdated profiles.
void TemporaryContacts::update()
{
    logDebug(QStringLiteral("Updating temporary contacts for auth user"));
    m_requestedVersions.clear(); // retries failed requests
    m_checked.clear();
    std::ignore = askForAllPresences();
}

void TemporaryContacts::addInterlocutors()
{
    if (const auto& conversations = m_conversations->conversations.value())
        addStrangers(*conversations, &ListedConversation::interlocutor);
}

void TemporaryContacts::addMembers()
{
    addStrangers(m_members);
}

template <class People, class Projection>
void TemporaryContacts::addStrangers(const People& people, Projection interlocutorOf)
{
    const ContactBook& known = *m_directory->book.value();
    if (!known.list)
        return; // without the contact list, contacts would be taken for strangers
    std::vector<qint64> strangers;
    for (const auto& entry : people) {
        const Interlocutor& person = std::invoke(interlocutorOf, entry);
        if (person.isConference() || m_checked.contains(person.id))
            continue;
        // Contacts are marked too, not only strangers, so a long list of conversations is looked
        // up once per book or connection.
        m_checked.insert(person.id);
        // An id that isn't a number gives 0 and is dropped by the test below. A former contact
        // counts as a stranger.
        const qint64 number = person.id.toLongLong();
        const Contact* contact = known.find(person);
        if (number > 0 && number != m_ownNumber && (!contact || contact->isFormer))
            strangers.push_back(number);
    }
    std::ignore = add(std::move(strangers));
}

Task<> TemporaryContacts::askForAllPresences()
{
    for (const qint64 number : co_await m_store->temporaryContacts())
        askForPresence(number);
}

void TemporaryContacts::askForPresence(qint64 number) const
{
    m_client->sendClientPacket(CliAddNotifyAalnumPacket{ContactUserType::userBuddyTemporary,
        {SignInIdentityType::numerical, QString::number(number)}});
}

// One call at a time does the writing. If {1} is being stored when calls with {2} and {3} come,
// these only append and return, and the first call's loop then stores {2, 3} together. Presence is
// asked for only for numbers the store reports as new.
Task<> TemporaryContacts::add(std::vector<qint64> numbers)
{
    m_numbersToStore.insert(m_numbersToStore.end(), numbers.begin(), numbers.end());
    // Numbers that are added during a write are stored together afterwards.
    while (!m_isStoring && !m_numbersToStore.empty()) {
        m_isStoring = true;
        const std::vector<qint64> next = std::exchange(m_numbersToStore, {});
        try {
            const std::vector<qint64> added = co_await m_store->addTemporaryContacts(next);
            logDebug(QStringLiteral("Added temporary contacts: %1").arg(added.size()));
            for (const qint64 number : added)
                askForPresence(number);
        } catch (const DatabaseError& error) { // such as a full disk
            logWarning(QStringLiteral("Failed to add temporary contacts: ")
                + QString::fromUtf8(error.what()));
        }
        // Reached after a database error as well, so that later numbers can still be stored; the
        // failed batch isn't put back.
        m_isStoring = false;
    }
}

// Rebuilds the queue from the latest report. If version 3 of a profile was requested, a report of
// 3 is skipped and one of 5 is queued; the default of -1 lets version 0 through for a number not
// requested yet.
void TemporaryContacts::fetchProfiles(const std::vector<OutdatedProfile>& outdated)
{
    m_outdated.clear();
    for (const OutdatedProfile& profile : outdated) {
        if (m_requestedVersions.value(profile.number, -1) < profile.version)
            m_outdated.push_back(profile);
    }
    // Starts only the loops that are lacking: with one running, `i` goes from 1 to 3 and three are
    // added. With an empty queue they end at once.
    for (int i = m_runningFetches; i < maxRunningFetches; ++i)
        std::ignore = fetchNext();
}

Task<> TemporaryContacts::fetchNext()
{
    ++m_runningFetches;
    while (!m_outdated.empty()) {
        const OutdatedProfile next = m_outdated.front();
        // The entry is removed and its version recorded before the first `co_await`, because other
        // loops and `fetchProfiles` use both containers while this one waits.
        m_outdated.erase(m_outdated.begin());
        m_requestedVersions[next.number] = next.version;
        logInfo(QStringLiteral("Fetching new data for contact %1").arg(next.number));
        const ApiResult<PublicProfile> profile
            = co_await m_profiles->fetchPublicProfile(QString::number(next.number));
        const auto attributes = profile ? temporaryContactAttributesFromProfile(*profile)
                                        : std::vector<ContactAttribute>();
        const auto* failure
            = profile ? nullptr : profile.error().as<PublicProfileNotFoundFailure>();
        // If it is certain that nobody has this number, the empty attributes are stored for that
        // version. After any other failure nothing is stored, and the recorded version prevents a
        // new request until `update` clears it or a newer version is reported.
        const bool isNobody = failure && failure->isCertain;
        if (attributes.empty() && !isNobody)
            continue;
        try {
            co_await m_store->storeProfile(next, attributes);
            m_requestedVersions.remove(next.number); // the contact may be removed and added again
        } catch (const DatabaseError& error) {
            logWarning(
                QStringLiteral("A profile can't be stored: ") + QString::fromUtf8(error.what()));
        }
    }
    --m_runningFetches;
}
