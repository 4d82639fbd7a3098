/*
 * Keeps two independent notices in one state, of which the second is cleared by a timer.
 */
#include "core/ui/notices/inline_snackbar_cubit.h"

#include "core/di/service_container.h"

using namespace std::chrono_literals;

InlineSnackbarCubit::InlineSnackbarCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_clock(services().resolve<Clock>())
{
}

void InlineSnackbarCubit::showInlineSnackbar(const SnackbarMessage& message)
{
    change([&](auto& next) { next.current = message; });
}

void InlineSnackbarCubit::showSecondInlineSnackbar(const SnackbarMessage& message)
{
    change([&](auto& next) { next.second = message; });
    // Only the latest timer is kept in m_clearing: a call at 2 s sets the clearing for 5 s.
    m_clearing
        = m_clock->after(3000ms, [this] { change([](auto& next) { next.second.reset(); }); });
}

void InlineSnackbarCubit::hideInlineSnackbar()
{
    change([](auto& next) { next.current.reset(); });
}
