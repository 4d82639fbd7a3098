#include "app/router/open_interlocutor.h"

#include "app/router/location.h"

#include <algorithm>

using namespace Qt::StringLiterals;

// The interlocutor whose id and type follow `segment` in the path.
static std::optional<Interlocutor> interlocutorAfter(
    const QString& segment, const QStringList& segments)
{
    const qsizetype at = segments.indexOf(segment);
    if (at < 0 || at + 2 >= segments.size())
        return std::nullopt;
    const auto type = interlocutorTypeFromWire(segments[at + 2].toInt());
    return type ? std::optional(Interlocutor{segments[at + 1], *type}) : std::nullopt;
}

// While one of these dialogs is open, the conversation below it still counts as open.
static bool isDialogOfConversation(const QStringList& segments)
{
    static const QStringList dialogs{u"video-conference"_s, u"add-conference-contact-dialog"_s,
        u"rename-conference-dialog"_s, u"chat-members-dialog"_s,
        u"add-user-contact-processing-dialog"_s};
    return std::ranges::any_of(
        dialogs, [&](const QString& dialog) { return segments.contains(dialog); });
}

void RoutedInterlocutor::follow(const QString& location, bool isWindowActive) const
{
    const QStringList segments = parseLocation(location).segments;
    const auto named = interlocutorAfter(u"chat"_s, segments);
    // Pages that cover a chat have the chat's path and a further segment.
    const bool isOnTop = segments.indexOf(u"chat"_s) + 3 == segments.size();
    m_chat.set(isOnTop && isWindowActive ? named : std::nullopt);
    if (!isDialogOfConversation(segments))
        m_chatOrProfile.set(named ? named : interlocutorAfter(u"user-profile"_s, segments));
}

Subscription TrackOpenInterlocutorUseCase::operator()() const
{
    const auto follow = [self = *this](const auto&) {
        self.open->follow(self.router->location.value(),
            self.lifecycle->isResumed.value() && !self.files->isActive.value());
    };
    return {router->location.subscribe(follow), lifecycle->isResumed.subscribe(follow),
        files->isActive.subscribe(follow)};
}
