/*
 * Turns the stored information about one group conversation into a member count that QML can bind
 * to. A call of `start` resets the count and replaces the subscription in `m_info`, so the cubit
 * follows one conversation at a time.
 */
#pragma once

#include "core/di/service_container.h"
#include "core/state/state_holder.h"
#include "feature/conversations/domain/conference_info.h"

#include <QtQml/qqmlregistration.h>

// The number of members of a group conversation, including the user. 0 while it isn't known.
class ConferenceInfoCubit : public StateHolder<int> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(int state READ state NOTIFY stateChanged)

public:
    explicit ConferenceInfoCubit(QObject* parent = nullptr)
        : StateHolder(0, parent)
    {
    }

    Q_INVOKABLE void start(const QString& conferenceId)
    {
        emit(0);
        m_info = services()
                     .resolve<ConferenceInfoLocalRepository>()
                     ->watchConferenceInfo(conferenceId)
                     .subscribe([this](const std::optional<ConferenceInfo>& info) {
                         // One is added for the user: 3 listed members give 4. An empty list still
                         // gives 1, whereas missing information gives 0.
                         emit(info ? int(info->members.size()) + 1 : 0);
                     });
    }

private:
    Subscription m_info;
};
