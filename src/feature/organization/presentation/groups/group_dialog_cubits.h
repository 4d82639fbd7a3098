/*
 * Declares one state type and the three cubits that share it, one for each way to edit a group. A
 * cubit is first given its group, then takes input, and sends the edit on request. QML reads the
 * progress and errors from the state and learns of success from a signal. The state keeps the
 * stored name apart from the typed one, so that the two can be compared.
 */
#pragma once

#include "core/state/state_holder.h"
#include "core/ui/validation/input_value.h"
#include "feature/organization/domain/organization_edits.h"

#include <QVariant>

// The state of the dialogs that add, rename or remove a group.
struct GroupDialogState {
    Q_GADGET
    QML_VALUE_TYPE(groupDialogState)
    Q_PROPERTY(QString groupName MEMBER groupName)
    Q_PROPERTY(QString groupPath MEMBER groupPath)
    Q_PROPERTY(TextInput name MEMBER name)
    Q_PROPERTY(bool isBusy MEMBER isBusy)
    Q_PROPERTY(bool hasFailed MEMBER hasFailed)
    Q_PROPERTY(bool isRenamed READ isRenamed)
    Q_PROPERTY(bool canRename READ canRename)

public:
    QString groupName;
    QString groupPath;
    TextInput name; // the typed name
    // While this is true, further submissions are ignored.
    bool isBusy = false;
    // Stays false if a new group's name is taken, as that error belongs to `name`.
    bool hasFailed = false;

    // For a group named "Sales", both an empty input and "Sales" give false, and "Support" gives
    // true.
    bool isRenamed() const { return !name.value.isEmpty() && name.value != groupName; }
    bool canRename() const { return isRenamed() && !hasInputErrors(name); }

    bool operator==(const GroupDialogState&) const = default;
};

// Adds a group, or a subgroup if a parent is set.
class AddGroupDialogCubit : public StateHolder<GroupDialogState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(GroupDialogState state READ state NOTIFY stateChanged)

public:
    explicit AddGroupDialogCubit(QObject* parent = nullptr);

    Q_INVOKABLE void setParentGroup(qint64 groupId);
    Q_INVOKABLE void onNameChanged(const QString& text);
    Q_INVOKABLE void submitGroupName();

Q_SIGNALS:
    void added();

private:
    // Null for a new top-level group.
    std::optional<qint64> m_parentId;
};

// Renames a group. startRenaming() must come first, because it sets the group's id and the name to
// compare with.
class RenameGroupDialogCubit : public StateHolder<GroupDialogState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(GroupDialogState state READ state NOTIFY stateChanged)

public:
    explicit RenameGroupDialogCubit(QObject* parent = nullptr);

    Q_INVOKABLE void startRenaming(qint64 groupId);
    Q_INVOKABLE void onNameChanged(const QString& text);
    Q_INVOKABLE void saveGroupName();

Q_SIGNALS:
    void saved();

private:
    qint64 m_groupId = 0;
};

// Removes the group passed to start(), which must be called before removeGroup().
class RemoveGroupDialogCubit : public StateHolder<GroupDialogState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(GroupDialogState state READ state NOTIFY stateChanged)

public:
    explicit RemoveGroupDialogCubit(QObject* parent = nullptr);

    Q_INVOKABLE void start(qint64 groupId);
    Q_INVOKABLE void removeGroup();

Q_SIGNALS:
    void removed();

private:
    qint64 m_groupId = 0;
};
