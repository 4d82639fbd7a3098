#pragma once

#include "core/state/state_holder.h"
#include "feature/profile/domain/own_presence.h"

#include <QtQml/qqmlregistration.h>

// The text in the dialog. It is the user's current description until the user edits it.
class ChangeDescriptionDialogCubit : public StateHolder<QString> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString state READ state NOTIFY stateChanged)

public:
    explicit ChangeDescriptionDialogCubit(QObject* parent = nullptr);

    Q_INVOKABLE void edit(const QString& text);

    // Does nothing if the user hasn't changed the text.
    Q_INVOKABLE void submitDescription(const QString& text) const;

private:
    std::shared_ptr<OwnPresence> m_ownPresence;
    bool m_isEdited = false;
    bool m_isFilled = false;
    Subscription m_shown;
};
