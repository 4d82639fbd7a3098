/*
 * Serves, stores and deletes the pictures of users and organizations. Avatars keeps uploads under
 * keys such as "user,12", which are also part of the addresses. Without an upload, an organization
 * gets a drawn logo, and a user gets a drawn portrait only if the account's picture counter isn't
 * 0. Uploading and deleting share change(), which checks the caller's rights and tells others
 * about a user's new picture.
 */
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

// Draws three coloured stripes.
static QImage logo(int side)
{
    QImage picture(side, side, QImage::Format_RGB32);
    for (int y = 0; y < side; ++y) {
        // The integer division must come before the multiplication by 120, as it makes the
        // stripes. At side 90, x from 0 to 29 gives hue 10, from 30 to 59 hue 130, and the rest
        // 250.
        for (int x = 0; x < side; ++x)
            picture.setPixelColor(x, y, QColor::fromHsv(x * 3 / side * 120 + 10, 170, 230));
    }
    return picture;
}

// Draws a head and shoulders in colours that depend on the number.
static QImage portrait(quint32 number, int side)
{
    // Unsigned arithmetic keeps the hue between 0 and 359 even if the product wraps. Number 8
    // gives 376 % 360 = 16, and the shoulders get the opposite hue, 196.
    const int hue = int(number * 47 % 360);
    QImage picture(side, side, QImage::Format_RGB32);
    picture.fill(QColor::fromHsv(hue, 60, 240));
    QPainter painter(&picture);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    painter.setBrush(QColor::fromHsv((hue + 180) % 360, 150, 150));
    // Reaches to 1.35 of the height, so the lower half is cut off and looks like shoulders. The
    // head is drawn later to cover their top.
    painter.drawEllipse(QRectF(side * 0.15, side * 0.65, side * 0.7, side * 0.7));
    painter.setBrush(QColor(236, 196, 160));
    painter.drawEllipse(QRectF(side * 0.3, side * 0.2, side * 0.4, side * 0.48));
    return picture;
}

// Returns the uploaded picture, scaled to `side` pixels.
static Reply uploadedReply(const QByteArray& picture, int side)
{
    // An empty array stands for a deleted picture, as DELETE passes one to change(). It gives 404
    // and not a drawn picture.
    if (picture.isEmpty())
        return errorReply(404, notAuthorized, u"There is no picture"_s);
    return pictureReply(QImage::fromData(picture).scaled(
        side, side, Qt::KeepAspectRatio, Qt::SmoothTransformation));
}

// Users may change their own picture. Administrators may also change their organization's picture.
static bool mayChange(const Account& caller, const QString& owner)
{
    return owner == u"user,%1"_s.arg(caller.number)
        || (owner == u"organization,%1"_s.arg(caller.organization) && caller.isAdmin);
}

static Reply change(Backend& backend, const Request& request, const QByteArray& picture)
{
    auto* caller = backend.callerOf(request);
    const QString& owner = request.parts[0];
    if (!caller || !mayChange(*caller, owner))
        return errorReply(403, notAuthorized, u"This picture is somebody else's"_s);
    if (!backend.avatars.store(owner, picture))
        return errorReply(507, rejected, u"The picture can't be stored"_s);
    // mayChange() has made sure that a "user" key is the caller's own, so this is the right
    // account. The counter grows for deletions too, and only after the picture is stored.
    if (owner.startsWith(u"user"_s)) {
        ++caller->picture;
        backend.company.changed();
        backend.messaging.publishVersions(*caller);
    }
    return {};
}

void addPictures(Backend& backend)
{
    // The width alone sets the side of the square, and the height is ignored. Three digits limit
    // it to 999 pixels.
    backend.rest.route(
        "GET", u"/(organization,\\d+)/s,(\\d{1,3})x\\d+"_s, [&](const Request& request) {
            const int side = request.parts[1].toInt();
            const auto uploaded = backend.avatars.find(request.parts[0]);
            return uploaded ? uploadedReply(*uploaded, side) : pictureReply(logo(side));
        });
    backend.rest.route("GET", u"/user,(\\d+)/s,(\\d{1,3})x\\d+"_s, [&](const Request& request) {
        const int side = request.parts[1].toInt();
        if (const auto uploaded = backend.avatars.find(u"user,"_s + request.parts[0]))
            return uploadedReply(*uploaded, side);
        const auto* account = backend.company.find(request.parts[0].toUInt());
        if (!account || !account->picture)
            return errorReply(404, notAuthorized, u"There is no picture"_s);
        return pictureReply(portrait(account->number, side));
    });

    static const auto owned = u"/avatarUpload/avatars/((?:user|organization),\\d+)"_s;
    backend.rest.route("POST", owned, [&](const Request& request) {
        const auto text = request.form.queryItemValue(u"photo"_s, QUrl::FullyDecoded);
        const auto picture = QByteArray::fromBase64Encoding(text.toLatin1());
        // Decoding the picture here is the check that uploadedReply() relies on, since it scales
        // the stored bytes without looking for errors.
        if (!picture || QImage::fromData(*picture).isNull())
            return errorReply(400, invalidData, u"This is no picture"_s);
        return change(backend, request, *picture);
    });
    backend.rest.route(
        "DELETE", owned, [&](const Request& request) { return change(backend, request, {}); });
}
