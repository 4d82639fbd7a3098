/*
 * Asks the service whether the organization can add a user and turns the answer into one of two
 * signals, accountFound or refused. A check finishes in end(), which is called by the reply or by
 * a five-second timer, whichever comes first. The state guards check() against being started again
 * until the pause after end() is over.
 */
#include "feature/packages/presentation/add_person_gate_cubit.h"

#include "core/api/settled.h"
#include "core/di/service_container.h"
#include "feature/registration/domain/account_failure.h"

using namespace std::chrono_literals;

AddPersonGateCubit::AddPersonGateCubit(QObject* parent)
    : StateHolder(false, parent)
    , m_service(services().resolve<PackageService>())
    , m_clock(services().resolve<Clock>())
{
}

void AddPersonGateCubit::check()
{
    if (state())
        return;
    emit(true);
    m_user = std::make_shared<UserAttention>();
    // Without a connection, the request itself would wait until there is one.
    m_timer = m_clock->after(5s, [this] { end(NoReplyFailure()); });
    deliver(settled(m_service->canAddOrganizationUser()), this,
        [this, isNewest = m_checks.begin()](const ApiResult<bool>& hasAccount) {
            if (isNewest())
                end(hasAccount);
        });
}

void AddPersonGateCubit::end(const ApiResult<bool>& hasAccount)
{
    // From here on the pending request no longer counts as the newest, so a reply after the
    // timeout can't call end() a second time.
    m_checks.drop();
    // Takes the place of the timeout in m_timer. After a reply at 2 s, the state turns false at 3
    // s and the timeout at 5 s doesn't fire.
    m_timer = m_clock->after(1s, [this] { emit(false); });
    if (!hasAccount) {
        logError(QStringLiteral("Fetch organization data and virdan acc info "
                                "failed"),
            *hasAccount.error().error);
    }
    // Opens no dialog if the user has moved on, because the dialog would take the focus.
    if (std::exchange(m_user, {})->isElsewhere())
        return;
    if (!hasAccount) {
        Q_EMIT refused(tr("An error occurred. Please try again later"));
    } else if (*hasAccount) {
        Q_EMIT accountFound();
    } else {
        Q_EMIT refused(
            AccountFailure(AccountFailure::PlanPersonLimitFailure).message().value_or(QString()));
    }
}
