#pragma once

#include "core/di/service_container.h"
#include "fakes/user_pictures.h"
#include "feature/attachments/domain/attachment_downloads.h"
#include "feature/attachments/domain/link_previews.h"

#include <QBuffer>
#include <QTemporaryDir>
#include <QUrl>

// Behind each link lies a picture or, for names that begin with "page", a page without one. As long
// as there is no network nothing is known.
class FakeWeb : public PeeksApiClient {
public:
    Task<ApiResult<QList<Peek>>> getPeeks(QString link) override
    {
        ++requests;
        if (!isReachable)
            co_return NoReplyFailure();
        const QString name = QUrl(link).fileName();
        if (name.startsWith(u"page"))
            co_return QList{Peek{.link = link, .type = PeekType::link, .title = name}};
        co_return QList{Peek{.link = link,
            .type = PeekType::image,
            .imageUrl = link,
            .previewUrl = link,
            .fileName = name,
            .directDownloadLink = link}};
    }

    int requests = 0;
    bool isReachable = true;
};

class FakePictureHost : public HttpTransport {
public:
    explicit FakePictureHost(QByteArray picture)
        : m_picture(std::move(picture))
    {
    }
    Task<std::optional<HttpReply>> send(HttpRequest /*request*/) override
    {
        co_return HttpReply{.status = 200, .body = m_picture};
    }

private:
    QByteArray m_picture;
};

// Saves at once, and notes it.
class NotedDownloads : public AttachmentDownloads {
public:
    void save(const Peek& attachment, const Interlocutor& /*chat*/) override
    {
        saved.append(attachment.fileName);
        m_events.publish({attachment.link, AttachmentDownloadStatus::success});
    }
    bool isRunning(const QString& /*link*/) const override { return false; }

    QStringList saved;
};

// What the previews of a chat need, with this picture behind every address.
class AttachmentServices {
public:
    explicit AttachmentServices(const QByteArray& picture)
    {
        const auto pictures
            = userPictures(std::make_shared<FakePictureHost>(picture), m_folder.path());
        services().registerLazySingleton<AttachmentDownloads>([this](auto&) { return downloads; });
        services().registerLazySingleton<Pictures>([=](auto&) { return pictures; });
        services().registerLazySingleton<LinkPreviews>([=, this](auto&) {
            return std::make_shared<LinkPreviews>(GetPeekUseCase{web}, pictures);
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
    const std::shared_ptr<NotedDownloads> downloads = std::make_shared<NotedDownloads>();

private:
    QTemporaryDir m_folder;
};
