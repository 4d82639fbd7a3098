#pragma once

#include "core/async/clock.h"
#include "core/async/newest_request.h"
#include "core/state/state_holder.h"
#include "core/ui/lists/keyed_list_model.h"
#include "feature/calls/domain/meeting_service.h"
#include "feature/calls/domain/screen_share_service.h"

#include <QtQml/qqmlregistration.h>

class ScreenSourcesModel : public KeyedListModel<ScreenSource, &ScreenSource::id> {
    Q_OBJECT

public:
    using KeyedListModel::KeyedListModel;
};

struct ScreenShareSourceState {
    Q_GADGET
    QML_VALUE_TYPE(screenShareSourceState)
    Q_PROPERTY(bool isLoaded MEMBER isLoaded)
    Q_PROPERTY(bool showsScreens MEMBER showsScreens)
    Q_PROPERTY(bool tabSwitchAllowed MEMBER tabSwitchAllowed)
    Q_PROPERTY(QString chosen MEMBER chosen)
    Q_PROPERTY(bool isStarting MEMBER isStarting)
    Q_PROPERTY(bool isDone MEMBER isDone)
    Q_PROPERTY(bool hasFailed MEMBER hasFailed)

public:
    bool isLoaded = false; // the first list has been loaded
    bool showsScreens = false; // false: shows windows
    bool tabSwitchAllowed = false;
    QString chosen; // ID of the chosen window or screen; empty: none
    bool isStarting = false;
    bool isDone = false; // sharing has started, or the call is over
    bool hasFailed = false;

    bool operator==(const ScreenShareSourceState&) const = default;
};

// Lists the windows or screens of the desktop, and shares the chosen one. The list is updated every
// few seconds.
class ScreenShareSourceCubit : public StateHolder<ScreenShareSourceState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(ScreenShareSourceState state READ state NOTIFY stateChanged)
    Q_PROPERTY(QAbstractItemModel* sources READ sources CONSTANT)

public:
    explicit ScreenShareSourceCubit(QObject* parent = nullptr);
    ~ScreenShareSourceCubit() override;

    QAbstractItemModel* sources() { return &m_sources; }

    Q_INVOKABLE void loadScreenShareSources() { show(false); }
    Q_INVOKABLE void showScreenSources() { show(true); }
    Q_INVOKABLE void chooseSource(const QString& id);
    Q_INVOKABLE void shareChosenSource();

private:
    void show(bool screens);
    void list(bool screens);
    void showSources(bool areScreens, const std::vector<ScreenSource>& sources);

    std::shared_ptr<ScreenShareService> m_share;
    std::shared_ptr<Clock> m_clock;
    ScreenSourcesModel m_sources;
    NewestRequest m_lists;
    Subscription m_refresh;
    Subscription m_tabSwitch;
    Subscription m_call;
};
