#pragma once

#include "core/api/http_transport.h"
#include "core/async/race.h"
#include "core/ui/avatars/picture_store.h"

#include <QCache>
#include <QHash>
#include <QImage>

class RegistrationHelper;
class ServiceContainer;

// Which picture: its address stays when the picture changes, its version doesn't.
struct AvatarPictureKey {
    QString address;
    int version = 0;

    QString text() const { return address + u' ' + QString::number(version); }
};

// The round pictures of people and group conversations. They are downloaded once for each version.
class AvatarPictures : public KeptAlive {
public:
    AvatarPictures(std::shared_ptr<HttpTransport> transport, const QString& folder);

    // Null when there is no picture to be had.
    Task<QImage> picture(AvatarPictureKey key, int pixels);

private:
    // Empty when there is no such picture, nothing when that can't be told now.
    Task<std::optional<QByteArray>> bytes(AvatarPictureKey key);
    Task<std::optional<QByteArray>> download(AvatarPictureKey key);

    std::shared_ptr<HttpTransport> m_transport;
    PictureStore m_store;
    QHash<QString, OnceCompleter<std::optional<QByteArray>>> m_loading;
    QCache<QString, QImage> m_painted;
};

// Where the pictures are, of organizations too. Only in the environment "test" unencrypted.
QString avatarServiceAddress(ServiceContainer& services);

void registerAvatars(RegistrationHelper& helper);
