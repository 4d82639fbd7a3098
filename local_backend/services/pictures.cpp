#include "services.h"

#include <QBuffer>
#include <QImage>
#include <QPainter>

using namespace Qt::StringLiterals;

static Reply pictureReply(const QImage& picture)
{
    Reply reply{.type = "image/png", .body = {}};
    QBuffer buffer(&reply.body);
    picture.save(&buffer, "PNG");
    return reply;
}

// Three crayons.
static QImage logo(int side)
{
    QImage picture(side, side, QImage::Format_RGB32);
    for (int y = 0; y < side; ++y) {
        for (int x = 0; x < side; ++x)
            picture.setPixelColor(x, y, QColor::fromHsv(x * 3 / side * 120 + 10, 170, 230));
    }
    return picture;
}

// A head and shoulders, in colours of the person's own.
static QImage portrait(quint32 number, int side)
{
    const int hue = int(number * 47 % 360);
    QImage picture(side, side, QImage::Format_RGB32);
    picture.fill(QColor::fromHsv(hue, 60, 240));
    QPainter painter(&picture);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    painter.setBrush(QColor::fromHsv((hue + 180) % 360, 150, 150));
    painter.drawEllipse(QRectF(side * 0.15, side * 0.65, side * 0.7, side * 0.7));
    painter.setBrush(QColor(236, 196, 160));
    painter.drawEllipse(QRectF(side * 0.3, side * 0.2, side * 0.4, side * 0.48));
    return picture;
}

void addPictures(Backend& backend)
{
    backend.rest.route("GET", u"/organization,\\d+/s,(\\d{1,3})x\\d+"_s,
        [](const Request& request) { return pictureReply(logo(request.parts[0].toInt())); });
    backend.rest.route("GET", u"/user,(\\d+)/s,(\\d{1,3})x\\d+"_s, [&](const Request& request) {
        const auto* account = backend.company.find(request.parts[0].toUInt());
        if (!account || !account->picture)
            return errorReply(404, notAuthorized, u"There is no picture"_s);
        return pictureReply(portrait(account->number, request.parts[1].toInt()));
    });
}
