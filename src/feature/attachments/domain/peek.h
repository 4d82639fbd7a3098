#pragma once

#include "core/domain/peek_type.h"

#include <QObject>
#include <QtQml/qqmlregistration.h>

// The service's description of a link. Unknown fields are empty.
struct Peek {
    Q_GADGET
    QML_VALUE_TYPE(peek)
    Q_PROPERTY(QString link MEMBER link)
    Q_PROPERTY(QString title MEMBER title)
    Q_PROPERTY(QString imageUrl MEMBER imageUrl)
    Q_PROPERTY(QString previewUrl MEMBER previewUrl)
    Q_PROPERTY(QString fileName MEMBER fileName)
    Q_PROPERTY(QString directDownloadLink MEMBER directDownloadLink)

public:
    QString link;
    QString host;
    PeekType type = PeekType::unknown;
    QString title;
    QString imageUrl; // the picture in the size for chats
    QString previewUrl; // the picture in the size for the large view
    QString fileName;
    QString directDownloadLink; // URL of the file itself

    bool operator==(const Peek&) const = default;
};
