#include "feature/calls/infrastructure/media_call_rooms.h"
#include "result_of.h"

#include <QCoreApplication>
#include <QPainter>
#include <QTimer>

// People in a call who look at nobody: call_guests ADDRESS TOKEN… Each sends 15 pictures of
// 640 x 360 a second; after "screen:" the token's owner shares a screen of 1920 x 1080 instead.

using namespace Qt::StringLiterals;

static QImage picture(QSize size, int step, int guest)
{
    QImage image(size, QImage::Format_RGB32);
    image.fill(QColor::fromHsv(guest * 47 % 360, 90, 200));
    QPainter painter(&image);
    painter.fillRect(step * 8 % size.width(), size.height() / 3, size.height() / 4,
        size.height() / 4, Qt::white);
    painter.fillRect(0, 0, size.width() / 3, size.height() / 9, Qt::black); // tells mirrored ones
    return image;
}

int main(int argc, char* argv[])
{
    const QCoreApplication application(argc, argv);
    const QStringList arguments = QCoreApplication::arguments();
    MediaCallRooms rooms(u"ws://"_s + arguments.at(1) + u"/calls"_s);

    struct Guest {
        std::shared_ptr<CallRoom> room;
        CallSource source;
        QSize size;
    };
    std::vector<Guest> guests;
    for (QString token : arguments.sliced(2)) {
        const bool isScreen = token.startsWith(u"screen:"_s);
        const auto joined = resultOf(rooms.join(token.remove(u"screen:"_s)));
        if (!joined)
            qFatal("Somebody can't join");
        guests.push_back({*joined, isScreen ? CallSource::screen : CallSource::camera,
            isScreen ? QSize(1920, 1080) : QSize(640, 360)});
        guests.back().room->setPicturesOn(guests.back().source, true, guests.back().size);
    }
    qInfo("joined");

    int step = 0;
    QTimer frames;
    QObject::connect(&frames, &QTimer::timeout, [&] {
        ++step;
        for (size_t i = 0; i < guests.size(); ++i)
            guests[i].room->showPicture(guests[i].source, picture(guests[i].size, step, int(i)));
    });
    frames.start(67);
    return QCoreApplication::exec();
}
