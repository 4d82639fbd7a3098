#pragma once

#include "core/async/clock.h"
#include "core/state/state_holder.h"
#include "core/ui/notices/load_progress.h"
#include "feature/organization/domain/organization_scheme_store.h"

struct SchemeEditorState {
    Q_GADGET
    QML_VALUE_TYPE(schemeEditorState)
    Q_PROPERTY(LoadProgress progress MEMBER progress)
    Q_PROPERTY(bool isForOthers MEMBER isForOthers)
    Q_PROPERTY(QString organizationName MEMBER organizationName)
    Q_PROPERTY(OrganizationScheme scheme MEMBER scheme)
    Q_PROPERTY(bool isSearching MEMBER isSearching)
    Q_PROPERTY(OrganizationScheme shown READ shown)

public:
    LoadProgress progress;
    bool isForOthers = false; // the user is no administrator
    QString organizationName;
    OrganizationScheme scheme;
    bool isSearching = false;
    OrganizationScheme found;

    const OrganizationScheme& shown() const { return isSearching ? found : scheme; }

    bool operator==(const SchemeEditorState&) const = default;
};

// The company's scheme, for its administrators, and the search for people in it.
class SchemeEditorPageCubit : public StateHolder<SchemeEditorState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(SchemeEditorState state READ state NOTIFY stateChanged)

public:
    explicit SchemeEditorPageCubit(QObject* parent = nullptr);

    // While somebody types; searched once they pause.
    Q_INVOKABLE void setSearchText(const QString& text);
    Q_INVOKABLE void clearSearch();

    Q_INVOKABLE void retry();

Q_SIGNALS:
    // What was searched for may no longer be where it was found.
    void schemeChanged();

private:
    void fetchSchemeEditorData();
    void follow();

    std::shared_ptr<OrganizationSchemeStore> m_store;
    std::shared_ptr<Clock> m_clock;
    Subscription m_search;
    Subscription m_scheme;
    Subscription m_own;
};
