#include "app/gallery/register_gallery.h"

#include "core/ui/avatars/interlocutor_profiles.h"

namespace {

// Users have their id as their name, are available and have no picture.
class SampleProfiles : public InterlocutorProfiles {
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

void registerGallery(RegistrationHelper& helper)
{
    helper.registerLazySingleton<InterlocutorProfiles, SampleProfiles>();
}
