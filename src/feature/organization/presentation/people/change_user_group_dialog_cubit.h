/*
 * Declares the state and the cubit of the dialog that moves a person between groups. The cubit
 * keeps the person's id itself, so startChangeUserGroup() has to come before selecting and saving.
 */
#pragma once

#include "core/state/state_holder.h"
#include "feature/organization/domain/organization_edits.h"

#include <QtQml/qqmlregistration.h>

struct ChangeUserGroupState {
    Q_GADGET
    QML_VALUE_TYPE(changeUserGroupState)
    Q_PROPERTY(QString currentPath MEMBER currentPath)
    Q_PROPERTY(qint64 currentGroupId MEMBER currentGroupId)
    Q_PROPERTY(bool isBusy MEMBER isBusy)
    Q_PROPERTY(bool isRefused MEMBER isRefused)
    Q_PROPERTY(bool canSave READ canSaveNewGroup)

public:
    QString currentPath;
    qint64 currentGroupId = 0;
    // Empty until the user selects a group. It isn't a property, so QML learns about the selection
    // only through canSave.
    std::optional<qint64> selectedGroupId;
    bool isBusy = false;
    bool isRefused = false; // the service refused the last move

    // Selecting the current group again doesn't count as a move: with current group 5, a selection
    // of 5 gives false and 7 gives true.
    bool canSaveNewGroup() const { return selectedGroupId && selectedGroupId != currentGroupId; }

    bool operator==(const ChangeUserGroupState&) const = default;
};

// Moves a person into another group.
class ChangeUserGroupDialogCubit : public StateHolder<ChangeUserGroupState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(ChangeUserGroupState state READ state NOTIFY stateChanged)

public:
    explicit ChangeUserGroupDialogCubit(QObject* parent = nullptr);

    Q_INVOKABLE void startChangeUserGroup(qint64 personId);
    Q_INVOKABLE void selectNewGroup(const QList<qint64>& ids);
    Q_INVOKABLE void saveNewGroup();

Q_SIGNALS:
    void moved();

private:
    qint64 m_personId = 0;
};
