/*
 * Declares the loader behind the pictures in messages, with its three levels of state: loads under
 * way, decoded still pictures and the pixels of moving ones. The public calls share the first
 * through bytes().
 */
#pragma once

#include "core/api/http_transport.h"
#include "core/async/places.h"
#include "feature/attachments/domain/message_pictures.h"
#include "feature/attachments/infrastructure/preview_store.h"

#include <QCache>
#include <QThreadPool>

class DownloadedPictures : public MessagePictures {
public:
    DownloadedPictures(
        std::shared_ptr<HttpTransport> transport, std::shared_ptr<PreviewStore> store);

    Task<std::optional<QSize>> fetch(QString address) override;
    ShownPicture known(const QString& address, const PictureForm& form) override;
    Task<ShownPicture> picture(
        QString address, PictureForm form, std::weak_ptr<void> asker) override;
    Task<std::shared_ptr<MovingPicture>> movingPicture(QString address, PictureForm form) override;

private:
    // Empty when there is no such picture, nothing when that can't be told now.
    using Bytes = std::optional<QByteArray>;
    Task<Bytes> bytes(QString address);
    Task<Bytes> download(QString address);

    std::shared_ptr<HttpTransport> m_transport;
    std::shared_ptr<PreviewStore> m_store;
    // Has an address only while bytes() is loading it.
    QHash<QString, OnceCompleter<Bytes>> m_loading;
    Places m_downloads;
    // One picture has an entry for each form it was decoded in.
    QCache<QString, ShownPicture> m_decoded;
    std::shared_ptr<QThreadPool> m_decoders = std::make_shared<QThreadPool>();
    // Shared with the moving pictures, which subtract their pixels even if they outlive this
    // object.
    std::shared_ptr<qint64> m_movingPixels = std::make_shared<qint64>(0);
};
