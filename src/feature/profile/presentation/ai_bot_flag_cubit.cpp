/*
 * Derives from the account's attributes whether the AI status is offered, and builds the list of
 * choices from that flag.
 */
#include "feature/profile/presentation/ai_bot_flag_cubit.h"

#include "core/di/service_container.h"
#include "core/messaging/presence_status.h"

#include <algorithm>

static bool hasAiBot(const QList<AccountSettingEntry>& attributes)
{
    const auto first
        = std::ranges::find(attributes, QStringLiteral("ai_bot"), &AccountSettingEntry::key);
    // If the key occurs twice, the first entry decides. The value must be exactly "1"; a missing
    // key means false.
    return first != attributes.end() && first->value == u'1';
}

AiBotFlagCubit::AiBotFlagCubit(QObject* parent)
    : StateHolder(false, parent)
{
    m_attributes = services().resolve<AccountAttributes>()->values.subscribe(
        [this](const QList<AccountSettingEntry>& attributes) { emit(hasAiBot(attributes)); });
}

QList<int> AiBotFlagCubit::buildStatusChoices() const
{
    using enum PresenceStatus;
    QList<int> choices{int(available), int(chatWithMe), int(beRightBack), int(doNotDisturb)};
    // Inserted here so that invisible stays last with or without it.
    if (state())
        choices.append(int(aibot));
    choices.append(int(invisible));
    return choices;
}
