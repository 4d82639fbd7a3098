/*
 * Lets the guests join one after the other, each with a room of its own, and only then starts a
 * single timer that draws and sends a picture for each of them. All rooms share one media library
 * and the event loop of one thread. The process doesn't end by itself; whoever started it has to
 * stop it.
 */
#include "feature/calls/infrastructure/media/media_room.h"

#include <QCoreApplication>
#include <QEventLoop>
#include <QPainter>
#include <QTimer>

// Adds participants who send video but receive none to a call: call_guests ADDRESS TOKEN… Each of
// them sends 15 pictures of 640 x 360 a second. With "screen:" before the token, the participant
// shares a screen of 1920 x 1080 instead.

using namespace Qt::StringLiterals;

static QImage picture(QSize size, int step, int guest)
{
    QImage image(size, QImage::Format_RGB32);
    image.fill(QColor::fromHsv(guest * 47 % 360, 90, 200));
    QPainter painter(&image);
    // The square moves 8 pixels a step and starts again at the left edge, in a picture 640 wide
    // after 80 steps.
    painter.fillRect(step * 8 % size.width(), size.height() / 3, size.height() / 4,
        size.height() / 4, Qt::white);
    painter.fillRect(0, 0, size.width() / 3, size.height() / 9, Qt::black); // reveals mirroring
    return image;
}

int main(int argc, char* argv[])
{
    const QCoreApplication application(argc, argv);
    const QStringList arguments = QCoreApplication::arguments();
    const QString address = u"ws://"_s + arguments.at(1) + u"/calls"_s;
    const auto library = MediaLibrary::load();
    if (!library)
        qFatal("%s", qPrintable(library.error()));

    struct Guest {
        std::unique_ptr<MediaRoom> room;
        TrackSource source;
        QSize size;
    };
    std::vector<Guest> guests;
    // The token is a copy because remove() below cuts the prefix off, so isScreen has to be read
    // first.
    for (QString token : arguments.sliced(2)) {
        const bool isScreen = token.startsWith(u"screen:"_s);
        auto room = std::make_unique<MediaRoom>(**library);
        // Blocks until this guest has joined, while events still run. The signals are connected
        // before join(), so neither answer can be missed.
        QEventLoop joining;
        QObject::connect(room.get(), &MediaRoom::joined, &joining, &QEventLoop::quit);
        QObject::connect(room.get(), &MediaRoom::refused, [] { qFatal("A guest can't join"); });
        room->join(address, token.remove(u"screen:"_s), false);
        joining.exec();
        guests.push_back(
            {std::move(room), isScreen ? media_library::SCREEN_SHARE : media_library::CAMERA,
                isScreen ? QSize(1920, 1080) : QSize(640, 360)});
        // The local room is empty after the move, so the guest in the vector is used.
        guests.back().room->publishPictures(guests.back().source, guests.back().size);
    }
    qInfo("joined");

    int step = 0;
    QTimer frames;
    QObject::connect(&frames, &QTimer::timeout, [&] {
        ++step;
        for (size_t i = 0; i < guests.size(); ++i)
            guests[i].room->show(guests[i].source, picture(guests[i].size, step, int(i)));
    });
    // 1000 / 67 gives just under 15 pictures a second.
    frames.start(67);
    return QCoreApplication::exec();
}
