#pragma once

#include "core/state/state_holder.h"
#include "core/ui/notices/load_progress.h"
#include "feature/organization/domain/organization_edits.h"

#include <QVariant>

struct GroupPermissionsState {
    Q_GADGET
    QML_VALUE_TYPE(groupPermissionsState)
    Q_PROPERTY(QString groupPath MEMBER groupPath)
    Q_PROPERTY(LoadProgress progress MEMBER progress)
    Q_PROPERTY(QVariant isForEveryone READ isForEveryone)
    Q_PROPERTY(QList<qint64> selectedGroups MEMBER selectedGroups)
    Q_PROPERTY(bool isBusy MEMBER isBusy)
    Q_PROPERTY(bool isRefused MEMBER isRefused)
    Q_PROPERTY(bool canSave READ canSave)

public:
    QString groupPath;
    LoadProgress progress;
    std::optional<GroupContactPermissions> stored; // null if never set, or unknown
    std::optional<GroupContactPermissions> chosen;
    SelectedGroupsPermissions selectedGroups; // kept while "everyone" is chosen
    bool isBusy = false;
    bool isRefused = false; // the service refused the last change

    // Undefined while nothing is chosen.
    QVariant isForEveryone() const
    {
        return chosen ? QVariant(std::holds_alternative<AllGroupsPermissions>(*chosen))
                      : QVariant();
    }
    bool canSave() const { return chosen != stored; }

    bool operator==(const GroupPermissionsState&) const = default;
};

// Edits which groups the people of a group may contact.
class GroupPermissionsDialogCubit : public StateHolder<GroupPermissionsState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(GroupPermissionsState state READ state NOTIFY stateChanged)

public:
    explicit GroupPermissionsDialogCubit(QObject* parent = nullptr);

    Q_INVOKABLE void loadGroupPermissions(qint64 groupId);
    Q_INVOKABLE void retry();
    Q_INVOKABLE void chooseEveryone();
    Q_INVOKABLE void chooseSelectedGroups();
    Q_INVOKABLE void setSelectedGroups(const QList<qint64>& ids);
    Q_INVOKABLE void saveGroupPermissions();

Q_SIGNALS:
    void saved();
    void gone(); // the group no longer exists
    void groupsChanged(); // the selected groups have changed

private:
    struct Saving;

    void choose(const GroupContactPermissions& permissions);
    // Fetches the stored permissions and merges the user's choice into them. True if nothing is
    // left to save.
    static Task<bool> isStored(std::shared_ptr<OrganizationEdits> edits, qint64 groupId,
        WhenOffline whenOffline, Saving* permissions);
    static Task<Saving> save(
        std::shared_ptr<OrganizationEdits> edits, qint64 groupId, Saving permissions);
    void endSaving(const Saving& outcome);
    void checkGroupExists();

    std::shared_ptr<OrganizationEdits> m_edits;
    std::shared_ptr<OrganizationSchemeStore> m_store;
    qint64 m_groupId = 0;
};
