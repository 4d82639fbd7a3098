#include "core/ui/avatars/example_profiles.h"

#include "core/di/registration_helper.h"
#include "core/ui/avatars/interlocutor_profiles.h"

namespace {

// Their ids are their names, and they are always there.
class ExampleProfiles : public InterlocutorProfiles {
public:
    Subscription followDisplayName(
        const Interlocutor& interlocutor, std::function<void(const QString&)> listener) override
    {
        listener(interlocutor.id);
        return {};
    }

    Subscription followAvatar(const Interlocutor& /*interlocutor*/,
        std::function<void(const AvatarRecord&)> /*listener*/) override
    {
        return {};
    }

    Subscription followPresence(
        const QString& /*userId*/, std::function<void(PresenceStatus)> listener) override
    {
        listener(PresenceStatus::available);
        return {};
    }
};

} // namespace

void registerExampleProfiles(RegistrationHelper& helper)
{
    helper.registerLazySingleton<InterlocutorProfiles, ExampleProfiles>();
}
