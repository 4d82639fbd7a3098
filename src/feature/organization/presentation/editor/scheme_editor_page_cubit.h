#pragma once

#include "core/async/clock.h"
#include "core/state/state_holder.h"
#include "core/ui/notices/load_progress.h"
#include "feature/organization/domain/organization_scheme_store.h"

struct SchemeEditorState {
    Q_GADGET
    QML_VALUE_TYPE(schemeEditorState)
    Q_PROPERTY(LoadProgress progress MEMBER progress)
    Q_PROPERTY(bool isNotAdmin MEMBER isNotAdmin)
    Q_PROPERTY(QString organizationName MEMBER organizationName)
    Q_PROPERTY(OrganizationScheme scheme MEMBER scheme)
    Q_PROPERTY(bool isSearching MEMBER isSearching)
    Q_PROPERTY(OrganizationScheme shown READ shown)

public:
    LoadProgress progress;
    bool isNotAdmin = false; // the user isn't an administrator
    QString organizationName;
    OrganizationScheme scheme;
    bool isSearching = false;
    OrganizationScheme found;

    const OrganizationScheme& shown() const { return isSearching ? found : scheme; }

    bool operator==(const SchemeEditorState&) const = default;
};

// The company's scheme with a search for people. Only for administrators.
class SchemeEditorPageCubit : public StateHolder<SchemeEditorState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(SchemeEditorState state READ state NOTIFY stateChanged)

public:
    explicit SchemeEditorPageCubit(QObject* parent = nullptr);

    // Called after every change of the text. Searches once the user stops typing for 0.3 seconds.
    Q_INVOKABLE void setSearchText(const QString& text);
    Q_INVOKABLE void clearSearch();

    Q_INVOKABLE void retry();

Q_SIGNALS:
    // The search has been cleared, because its results may be outdated.
    void schemeChanged();

private:
    void fetchSchemeEditorData();
    void followScheme();

    std::shared_ptr<OrganizationSchemeStore> m_store;
    std::shared_ptr<Clock> m_clock;
    Subscription m_search;
    Subscription m_scheme;
    Subscription m_own;
};
