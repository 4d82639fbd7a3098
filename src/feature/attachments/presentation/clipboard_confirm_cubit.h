#pragma once

#include "core/state/state_holder.h"
#include "core/ui/lists/keyed_list_model.h"
#include "feature/attachments/domain/clipboard_content.h"

#include <QtQml/qqmlregistration.h>

struct PastedFileRow {
    Q_GADGET
    QML_VALUE_TYPE(pastedFileRow)
    Q_PROPERTY(QString name READ name)

public:
    int index = 0;
    PlatformAbstractFile file;

    QString name() const { return file.name; }

    bool operator==(const PastedFileRow&) const = default;
};

// Lists the pasted files and sends them when the user confirms.
class ClipboardConfirmCubit : public StateHolderBase {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QAbstractItemModel* files READ files CONSTANT)

public:
    using StateHolderBase::StateHolderBase;

    QAbstractItemModel* files() { return &m_files; }

    Q_INVOKABLE void show(const ClipboardContent& content);
    Q_INVOKABLE void send();

private:
    KeyedListModel<PastedFileRow, &PastedFileRow::index> m_files;
    Interlocutor m_chat;
};

// The preview of a pasted picture as a data URL; empty for other files.
class PastedPictureCubit : public StateHolder<QString> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString state READ state NOTIFY stateChanged)

public:
    explicit PastedPictureCubit(QObject* parent = nullptr)
        : StateHolder({}, parent)
    {
    }

    // Must be called only once. The preview fits into a square whose sides are `size` pixels long.
    Q_INVOKABLE void load(const PastedFileRow& row, int size);
};
