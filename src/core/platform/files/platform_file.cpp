#include "core/platform/files/platform_file.h"

#include <QBuffer>
#include <QFileInfo>

std::unique_ptr<QIODevice> PlatformAbstractFile::open() const
{
    std::unique_ptr<QIODevice> device;
    if (const auto* path = std::get_if<QString>(&content)) {
        if (!QFileInfo(*path).isFile())
            return nullptr; // a pipe would block until another program writes to it
        device = std::make_unique<QFile>(*path);
    } else {
        auto buffer = std::make_unique<QBuffer>();
        buffer->setData(std::get<QByteArray>(content));
        device = std::move(buffer);
    }
    return device->open(QIODevice::ReadOnly) ? std::move(device) : nullptr;
}
