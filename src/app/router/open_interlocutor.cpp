#include "app/router/open_interlocutor.h"

#include "app/router/location.h"
#include "core/platform/mobile_platform.h"

#include <algorithm>

using namespace Qt::StringLiterals;

// Who the two segments after this one name. The place of the segment doesn't matter.
static std::optional<Interlocutor> interlocutorAfter(
    const QString& segment, const QStringList& segments)
{
    const qsizetype at = segments.indexOf(segment);
    if (at < 0 || at + 2 >= segments.size())
        return std::nullopt;
    const auto type = interlocutorTypeFromWire(segments[at + 2].toInt());
    return type ? std::optional(Interlocutor{segments[at + 1], *type}) : std::nullopt;
}

// These keep the conversation open that they were opened from.
static bool isDialogOfConversation(const QStringList& segments)
{
    static const QStringList dialogs{u"video-conference"_s, u"add-conference-contact-dialog"_s,
        u"rename-conference-dialog"_s, u"chat-members-dialog"_s,
        u"add-user-contact-processing-dialog"_s};
    return std::ranges::any_of(
        dialogs, [&](const QString& dialog) { return segments.contains(dialog); });
}

void RoutedInterlocutor::follow(const QString& location) const
{
    const QStringList segments = parseLocation(location).segments;
    const auto named = interlocutorAfter(u"chat"_s, segments);
    const bool hasDialog = isDialogOfConversation(segments);
    // Of these only the call covers the chat on a desktop.
    const bool isCovered
        = isMobilePlatform() ? hasDialog : segments.contains(u"video-conference"_s);
    m_chat.set(isCovered ? std::nullopt : named);
    if (!hasDialog)
        m_chatOrProfile.set(named ? named : interlocutorAfter(u"user-profile"_s, segments));
}

Subscription TrackOpenInterlocutorUseCase::operator()() const
{
    return router->location.subscribe(
        [open = open](const QString& location) { open->follow(location); });
}
