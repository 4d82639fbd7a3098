#pragma once

#include "core/di/service_container.h"
#include "fakes/user_pictures.h"
#include "feature/attachments/domain/attachment_downloads.h"
#include "feature/attachments/domain/link_previews.h"

#include <QBuffer>
#include <QTemporaryDir>
#include <QUrl>

// Returns a preview for each link. If the last part of the link begins with "page", the link is a
// web page, which has a picture if that part ends with ".png". Other links are pictures.
class FakeWeb : public PeeksApiClient {
public:
    Task<ApiResult<QList<Peek>>> getPeeks(QString link, PeekAge /*age*/) override
    {
        ++requests;
        if (!isReachable)
            co_return NoReplyFailure();
        if (!hasPreviews)
            co_return QList<Peek>();
        const QString name = QUrl(link).fileName();
        if (name.startsWith(u"page")) {
            co_return QList{Peek{.link = link,
                .type = PeekType::link,
                .title = name,
                .imageUrl = name.endsWith(u".png") ? link : QString()}};
        }
        co_return QList{Peek{.link = link,
            .type = PeekType::image,
            .imageUrl = link,
            .previewUrl = link,
            .fileName = name,
            .directDownloadLink = link}};
    }

    int requests = 0;
    bool isReachable = true;
    bool hasPreviews = true;
};

class FakePictureHost : public HttpTransport {
public:
    explicit FakePictureHost(QByteArray picture)
        : m_picture(std::move(picture))
    {
    }
    Task<std::optional<HttpReply>> send(HttpRequest request) override
    {
        const Promise<bool> end;
        const std::stop_callback stop(request.stop, [end] { end.completeOnce(true); });
        if (isSlow) {
            waiting.push_back(end);
            co_await end;
        }
        co_return HttpReply{.status = status, .body = m_picture};
    }

    bool isSlow = false;
    std::vector<Promise<bool>> waiting; // completed when a slow picture arrives
    int status = 200;

private:
    QByteArray m_picture;
};

// Completes each download at once and records it.
class RecordedDownloads : public AttachmentDownloads {
public:
    void save(const Peek& attachment, const Interlocutor& /*chat*/) override
    {
        saved.append(attachment.fileName);
        m_events.publish({attachment.link, AttachmentDownloadStatus::success});
    }
    bool isRunning(const QString& /*link*/) const override { return false; }

    QStringList saved;
};

struct ChatOnScreen : OpenInterlocutorHolder {
    void set(const std::optional<Interlocutor>& chat) const { m_chatOrProfile.set(chat); }
};

// Registers the services that the previews of a chat need. Each URL returns `picture`.
class AttachmentServices {
public:
    explicit AttachmentServices(const QByteArray& picture)
    {
        host = std::make_shared<FakePictureHost>(picture);
        const auto pictures = userPictures(host, m_folder.path());
        services().registerLazySingleton<AttachmentDownloads>([this](auto&) { return downloads; });
        services().registerLazySingleton<Pictures>([=](auto&) { return pictures; });
        services().registerLazySingleton<LinkPreviews>([=, this](auto&) {
            return std::make_shared<LinkPreviews>(
                GetPeekUseCase{web}, pictures, services().resolve<Clock>(), chat);
        });
    }

    static QByteArray png(QSize size)
    {
        QImage image(size, QImage::Format_RGB32);
        image.fill(Qt::darkGreen);
        QByteArray bytes;
        QBuffer buffer(&bytes);
        image.save(&buffer, "PNG");
        return bytes;
    }

    const std::shared_ptr<FakeWeb> web = std::make_shared<FakeWeb>();
    const std::shared_ptr<ChatOnScreen> chat = std::make_shared<ChatOnScreen>();
    std::shared_ptr<FakePictureHost> host;
    const std::shared_ptr<RecordedDownloads> downloads = std::make_shared<RecordedDownloads>();

private:
    QTemporaryDir m_folder;
};
