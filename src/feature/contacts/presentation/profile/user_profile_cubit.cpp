/*
 * Combines three sources into one state: the contact book gives the list name and group path, the
 * public profile repository the other texts, and the wallet repository a flag. start() sets the id
 * first, because the book lookup and both requests read it from the state. Each source changes
 * only its own fields, so the replies may arrive in either order. A change in the book can trigger
 * another profile request.
 */
#include "feature/contacts/presentation/profile/user_profile_cubit.h"

#include "core/api/settled.h"
#include "core/di/service_container.h"
#include "core/platform/desktop/external_url_opener.h"
#include "feature/contacts/domain/contact_relation.h"
#include "feature/contacts/domain/profile_links.h"
#include "feature/profile/domain/wallet_repository.h"

using namespace Qt::StringLiterals;

// A first name or surname alone isn't used: without a label and contact name, "Ann" with an empty
// surname gives the id.
QString UserProfileState::fullName() const
{
    if (!displayName().isEmpty())
        return displayName();
    return firstName.isEmpty() || surname.isEmpty() ? id : firstName + u' ' + surname;
}

UserProfileCubit::UserProfileCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_directory(services().resolve<ContactDirectory>())
{
}

void UserProfileCubit::start(const Interlocutor& interlocutor)
{
    if (interlocutor.type != InterlocutorType::user) {
        logError(u"Only people have a profile"_s);
        return;
    }
    // Must be null before the subscription, so that the first book with a list only records
    // whether this person is listed. A value left from the previous person could cause a needless
    // second request.
    m_isListed = {};
    emit({.id = interlocutor.id});
    m_book = m_directory->book.subscribe([this](const auto& book) { updateContact(*book); });
    loadUserPublicData();
    loadUserWalletFlag();
}

void UserProfileCubit::updateContact(const ContactBook& book)
{
    if (!book.list)
        return;
    const Contact* contact = book.find({state().id, InterlocutorType::user});
    change([&](auto& next) {
        next.contactName = contact ? contactDisplayName(*contact).value_or(QString()) : QString();
        next.groupPath
            = contact ? contactGroupPath(*book.list, *contact).join(u" / "_s) : QString();
    });
    // The server may show more of a profile to contacts.
    const bool isListed = relationTo(contact) != ContactRelation::canBefriend;
    // Null at the first book with a list, because start() requests the profile itself. After that,
    // a change from false to true or back loads it again.
    const std::optional<bool> before = std::exchange(m_isListed, isListed);
    if (before && *before != isListed)
        loadUserPublicData();
}

void UserProfileCubit::loadUserPublicData()
{
    auto profile = services().resolve<PublicProfileRepository>()->fetchPublicProfile(state().id);
    deliver(settled(std::move(profile), "fetch public data failed"), this,
        [this, isNewest = m_profiles.begin()](const ApiResult<PublicProfile>& loaded) {
            // A later request, for this person or the next one, makes this reply stale.
            if (!isNewest())
                return;
            // fail() sets only the flag, so texts from an earlier reply stay in the state.
            if (!loaded)
                return fail();
            change([&](auto& next) {
                next.hasFailed = false;
                next.label = stripNameBadges(loaded->label).trimmed();
                next.firstName = stripNameBadges(loaded->firstName).trimmed();
                next.surname = stripNameBadges(loaded->lastName).trimmed();
                next.email = loaded->email.trimmed();
                next.phone = loaded->phone.trimmed();
                next.profession = loaded->profession.trimmed();
                next.website = loaded->website.value_or(QString()).trimmed();
                // Reads the trimmed text that was assigned just above, and openWebsite() later
                // builds its address from the same text.
                next.canOpenWebsite = websiteAddress(next.website).isValid();
                next.companyProfile = loaded->companyProfile.value_or(QString()).trimmed();
                next.companyIndustry = loaded->companyIndustry.value_or(QString()).trimmed();
                next.about = loaded->about.value_or(QString()).trimmed();
            });
        });
}

void UserProfileCubit::loadUserWalletFlag()
{
    auto status = services().resolve<WalletRepository>()->isWalletActive(state().id);
    deliver(settled(std::move(status), "Failed to get the wallet's status"), this,
        [this, isNewest = m_wallets.begin()](const ApiResult<bool>& isActive) {
            // A failed request leaves the flag as it was and doesn't set hasFailed.
            if (isNewest() && isActive)
                change([&](auto& next) { next.isWalletActive = *isActive; });
        });
}

void UserProfileCubit::fail()
{
    change([](auto& next) { next.hasFailed = true; });
}

void UserProfileCubit::writeEmail() const
{
    services().resolve<ExternalUrlOpener>()->openExternalUrl(mailAddress(state().email));
}

void UserProfileCubit::openWebsite() const
{
    services().resolve<ExternalUrlOpener>()->openExternalUrl(websiteAddress(state().website));
}
