/*
 * Simulates two wallet services: the status of a user's moneybox and a picture in the style of a
 * QR code. The status depends on the account's picture counter, so a user who uploads a picture
 * becomes active. The code is computed from the number in the address alone, without looking for
 * an account.
 */
#include "services.h"

#include <QBuffer>
#include <QCryptographicHash>
#include <QImage>
#include <QJsonDocument>

using namespace Qt::StringLiterals;

// Draws a picture that looks like a QR code but can't be scanned.
static QImage walletCode(const QByteArray& number)
{
    static constexpr int side = 25;
    static constexpr int corner = 7;
    QImage code(side, side, QImage::Format_RGB32);
    QByteArray noise;
    // Needs 79 bytes for 625 squares, which takes three hashes of 32 bytes. Each hash includes the
    // earlier noise, so the blocks differ, but the same number gives the same picture.
    while (noise.size() < side * side / 8 + 1)
        noise += QCryptographicHash::hash(number + noise, QCryptographicHash::Sha256);
    const auto place = [](int at) {
        return at < corner ? at : at >= side - corner ? side - 1 - at : -1;
    };
    for (int y = 0; y < side; ++y) {
        for (int x = 0; x < side; ++x) {
            bool isDark = (noise[(y * side + x) / 8] >> (x % 8)) & 1;
            const bool isFourthCorner = x >= side - corner && y >= side - corner;
            if (place(x) >= 0 && place(y) >= 0 && !isFourthCorner) {
                // The distance to the nearest edge of the 7x7 corner mark. Distance 1 is the light
                // ring between the dark border and the dark 3x3 centre: x = 19, y = 3 gives 19 %
                // 18 = 1, so it is light.
                const int edge = std::min(std::min(x % (side - corner), 6 - x % (side - corner)),
                    std::min(y % (side - corner), 6 - y % (side - corner)));
                isDark = edge != 1;
            }
            code.setPixel(x, y, isDark ? qRgb(0, 0, 0) : qRgb(255, 255, 255));
        }
    }
    // The default scaling doesn't smooth, so the squares keep sharp edges at 300x300.
    return code.scaled(side * 12, side * 12);
}

void addWallets(Backend& backend)
{
    backend.rest.route(
        "GET", u"/wallet/api/unauth/moneybox/status/qv/(\\d+)"_s, [&](const Request& request) {
            const auto* account = backend.company.find(request.parts[0].toUInt());
            // An unknown number gives "NONE" and not an error.
            const bool isActive = account && account->picture > 0;
            const QJsonObject status{{u"qvMoneyboxStatus"_s, isActive ? u"ACTIVE"_s : u"NONE"_s}};
            return Reply{.type = "application/json", .body = QJsonDocument(status).toJson()};
        });
    backend.rest.route(
        "GET", u"/bankInformation/wallet/qrcode/(\\d+)/logo"_s, [](const Request& request) {
            Reply reply{.type = "image/png", .body = {}};
            QBuffer buffer(&reply.body);
            walletCode(request.parts[0].toLatin1()).save(&buffer, "PNG");
            return reply;
        });
}
