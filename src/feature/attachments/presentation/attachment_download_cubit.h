#pragma once

#include "core/state/state_holder.h"
#include "feature/attachments/domain/attachment_downloads.h"

#include <QtQml/qqmlregistration.h>

struct AttachmentDownloadState {
    Q_GADGET
    QML_VALUE_TYPE(attachmentDownloadState)
    Q_PROPERTY(bool isSavable MEMBER isSavable)
    Q_PROPERTY(bool isSaving MEMBER isSaving)
    Q_PROPERTY(bool isFile MEMBER isFile)
    Q_PROPERTY(bool isVideo MEMBER isVideo)

public:
    bool isSavable = false;
    bool isSaving = false;
    bool isFile = false; // a picture or another file, but no video
    bool isVideo = false;

    bool operator==(const AttachmentDownloadState&) const = default;
};

// Whether an attachment can be saved, and whether it is being saved, even if another view has
// started the download.
class AttachmentDownloadCubit : public StateHolder<AttachmentDownloadState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(AttachmentDownloadState state READ state NOTIFY stateChanged)

public:
    explicit AttachmentDownloadCubit(QObject* parent = nullptr);

    Q_INVOKABLE void watchDownloads(const Peek& attachment, const Interlocutor& chat);
    Q_INVOKABLE void download();

Q_SIGNALS:
    void saved();

private:
    void handleEvent(const DownloadStatusEvent& event);

    std::shared_ptr<AttachmentDownloads> m_downloads;
    Peek m_attachment;
    Interlocutor m_chat;
    Subscription m_events;
};
