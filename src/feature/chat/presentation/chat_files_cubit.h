#pragma once

#include "core/async/clock.h"
#include "core/domain/interlocutor.h"
#include "core/state/state_holder.h"
#include "feature/attachments/domain/transfer_states.h"

#include <QtQml/qqmlregistration.h>

// The files that the user sends in one chat. The state is true while files are being uploaded.
class ChatFilesCubit : public StateHolder<bool> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool state READ state NOTIFY stateChanged)

public:
    explicit ChatFilesCubit(QObject* parent = nullptr);

    // Must be called first, and only once.
    Q_INVOKABLE void setInterlocutor(const Interlocutor& interlocutor);

    // A visible chat reports failed transfers. It reports them again whenever it is shown again,
    // until it has stayed in front for as long as a notice is shown.
    Q_INVOKABLE void setShown(bool isShown, bool isInFront);

    Q_INVOKABLE void attachFile();

    // Returns false if the clipboard contains no files. The field then pastes the text.
    Q_INVOKABLE bool pasteFiles();

Q_SIGNALS:
    void uploadFailed();
    void downloadFailed(bool isFolderClosed);
    void fileSaved();

    // The user must confirm before the files are sent.
    void filesPasted(const QVariant& content); // a ClipboardContent

    // Some of the clipboard's files can't be sent.
    void pasteIncomplete();

private:
    void reportTransfers(TransferState transfers);

    std::shared_ptr<TransferStates> m_transferStates;
    std::shared_ptr<Clock> m_clock;
    Interlocutor m_interlocutor;
    bool m_isShown = false;
    bool m_isInFront = false;
    TransferState m_reported;
    Subscription m_transfers;
    Subscription m_noticeTimer;
};
