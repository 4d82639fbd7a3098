#pragma once

#include "core/async/clock.h"
#include "core/state/state_holder.h"
#include "feature/attachments/domain/clipboard_content.h"
#include "feature/attachments/domain/transfer_news.h"

#include <QtQml/qqmlregistration.h>

// The files that the user sends in one chat. The state is whether some are on their way.
class ChatFilesCubit : public StateHolder<bool> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool state READ state NOTIFY stateChanged)

public:
    explicit ChatFilesCubit(QObject* parent = nullptr);

    // Called once, first.
    Q_INVOKABLE void setInterlocutor(const Interlocutor& interlocutor);

    // A chat in sight tells what became of its files. It does so again until that can have been
    // read: in front of the user, and for as long as the notice shows.
    Q_INVOKABLE void setShown(bool isShown, bool isInFront);

    Q_INVOKABLE void attachFile();

    // False when the clipboard has a text, which the field pastes itself.
    Q_INVOKABLE bool pasteFiles();

Q_SIGNALS:
    void uploadFailed();
    void downloadFailed(bool isFolderClosed);
    void fileSaved();

    // For the user to confirm.
    void filesPasted(const ClipboardContent& content);

    // Something of the clipboard can't be sent.
    void pasteIncomplete();

private:
    void takeNews(TransferState news);

    std::shared_ptr<TransferNews> m_news;
    std::shared_ptr<Clock> m_clock;
    Interlocutor m_interlocutor;
    bool m_isShown = false;
    bool m_isInFront = false;
    TransferState m_told;
    Subscription m_transfers;
    Subscription m_reading;
};
