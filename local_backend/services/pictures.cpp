#include "services.h"

#include <QBuffer>
#include <QImage>

using namespace Qt::StringLiterals;

void addPictures(Backend& backend)
{
    // Only the company's logo so far: three crayons.
    backend.rest.route(
        "GET", u"/organization,\\d+/s,(\\d{1,3})x\\d+"_s, [](const Request& request) {
            const int side = request.parts[0].toInt();
            QImage picture(side, side, QImage::Format_RGB32);
            for (int y = 0; y < side; ++y) {
                for (int x = 0; x < side; ++x)
                    picture.setPixelColor(x, y, QColor::fromHsv(x * 3 / side * 120 + 10, 170, 230));
            }
            Reply reply{.type = "image/png", .body = {}};
            QBuffer buffer(&reply.body);
            picture.save(&buffer, "PNG");
            return reply;
        });
}
