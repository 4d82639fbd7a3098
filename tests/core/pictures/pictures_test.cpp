#include "core/pictures/image_attachment_converter.h"
#include "core/pictures/picked_image.h"
#include "core/pictures/picture_reader.h"
#include "core/pictures/pictures.h"

#include "await.h"
#include "fakes/animated_gif.h"
#include "fakes/fake_clock.h"
#include "fakes/fake_http_transport.h"
#include "fakes/user_pictures.h"
#include "full_disk.h"

#include <QBuffer>
#include <QTemporaryDir>
#include <QTest>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

static QByteArray png(const QImage& image)
{
    QByteArray bytes;
    QBuffer buffer(&bytes);
    buffer.open(QIODevice::WriteOnly);
    image.save(&buffer, "PNG");
    return bytes;
}

// Red on the left, blue on the right.
static QByteArray twoColours(QSize size)
{
    QImage image(size, QImage::Format_RGB32);
    image.fill(Qt::red);
    for (int y = 0; y < size.height(); ++y) {
        for (int x = size.width() / 2; x < size.width(); ++x)
            image.setPixelColor(x, y, Qt::blue);
    }
    return png(image);
}

static QByteArray filledWith(QColor colour, QSize size = {40, 40})
{
    QImage image(size, QImage::Format_RGB32);
    image.fill(colour);
    return png(image);
}

// Replies when the test completes `answer`, or when the request is stopped.
class ManualTransport : public HttpTransport {
public:
    struct Request {
        QString address;
        std::stop_token stop;
        Promise<std::optional<HttpReply>> answer;
    };

    Task<std::optional<HttpReply>> send(HttpRequest request) override
    {
        const Promise<std::optional<HttpReply>> answer;
        requests.push_back({request.url.toString(), request.stop, answer});
        const std::stop_callback stop(ignoresStop ? std::stop_token() : request.stop,
            [answer] { answer.completeOnce(std::nullopt); });
        co_return co_await answer;
    }

    std::vector<Request> requests;
    bool ignoresStop = false;
};

class PicturesTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        m_folder = std::make_unique<QTemporaryDir>();
        m_http = std::make_shared<FakeHttpTransport>();
        start();
    }
    void cleanup()
    {
        m_pictures.reset();
        QThreadPool::globalInstance()->waitForDone();
    }

    void aPictureIsDownloadedOnceAndShownOffline()
    {
        m_http->reply = {200, {}, twoColours({40, 20})};
        QCOMPARE(sizeOf(u"https://a.pl/1"_s), QSize(40, 20));
        QCOMPARE(shown({{20, 20}}).image.size(), QSize(20, 20));
        QVERIFY(m_http->requests[0].followsRedirects);
        QVERIFY(m_http->requests[0].headers.isEmpty());

        start();
        m_http->reply.reset();
        QCOMPARE(shown({{20, 20}}).image.size(), QSize(20, 20));
        QCOMPARE(m_http->requests.size(), 1u);

        QFile file(path());
        QVERIFY(file.open(QFile::ReadOnly));
        const QByteArray content = file.readAll();
        QVERIFY(content.size() > 1000);
        QVERIFY(!content.contains("https://a.pl") && !content.contains("PNG\r\n\x1a\n"));
    }

    void onlyStatus404And410MeanThatThereIsNoPicture()
    {
        QCOMPARE(sizeOf(u"https://a.pl/1"_s), std::nullopt);
        for (const int status : {302, 401, 403, 408, 429, 500, 503}) {
            m_http->reply = {status, {}, {}};
            QCOMPARE(sizeOf(u"https://a.pl/%1"_s.arg(status)), std::nullopt);
        }
        for (const int status : {404, 410}) {
            m_http->reply = {status, {}, {}};
            QCOMPARE(sizeOf(u"https://a.pl/%1"_s.arg(status)), QSize());
        }
        m_http->requests.clear();
        QCOMPARE(sizeOf(u"file:///etc/passwd"_s), QSize());
        QVERIFY(m_http->requests.empty());
    }

    void pausesGetLongerWhileAServiceRefuses()
    {
        m_http->reply = {429, {}, {}};
        QSize size;
        const auto view = m_pictures->follow(
            {u"https://a.pl/1"_s}, {}, [&](const ShownPicture& picture) { size = picture.size; });
        size_t requests = 0;
        for (const auto pause : {30s, 60s, 120s, 240s, 480s, 600s, 600s}) {
            ++requests;
            QTRY_COMPARE(m_http->requests.size(), requests);
            QTest::qWait(20);
            m_clock->advance(pause - 1s);
            QTest::qWait(20);
            QCOMPARE(m_http->requests.size(), requests);
            m_clock->advance(1s);
        }
        QTRY_COMPARE(m_http->requests.size(), requests + 1);
        m_http->reply = {200, {}, filledWith(Qt::red)};
        QTest::qWait(20);
        m_clock->advance(10min);
        QTRY_COMPARE(size, QSize(40, 40));
    }

    void aPictureIsLoadedAsSoonAsOrvoIsConnectedAgain()
    {
        std::optional<ShownPicture> shown;
        const auto view = m_pictures->follow(
            {u"https://a.pl/1"_s}, {}, [&](const ShownPicture& picture) { shown = picture; });
        QTRY_VERIFY(shown && shown->mayLoadLater);
        m_http->reply = {200, {}, twoColours({40, 20})};
        m_connection.set(0);
        m_connection.set(2);
        QTRY_COMPARE(shown->size, QSize(40, 20));
        QCOMPARE(m_http->requests.size(), 2u);
    }

    void aHotelsSignInPageIsNotStoredAsThePicture()
    {
        m_http->reply = {200, {}, "<html>Welcome to the hotel</html>"};
        QCOMPARE(sizeOf(u"http://a.pl/1"_s), QSize());
        m_http->reply = {200, {}, twoColours({40, 20})};
        QCOMPARE(sizeOf(u"http://a.pl/1"_s), QSize(40, 20));
    }

    void theMiddleIsShownWithRoundCorners()
    {
        m_http->reply = {200, {}, twoColours({300, 50})};
        const QImage cropped = shown({{60, 50}}).image;
        QCOMPARE(cropped.pixelColor(10, 25), QColor(Qt::red));
        QCOMPARE(cropped.pixelColor(50, 25), QColor(Qt::blue));
        const QImage whole
            = shown({.size = {150, 150}, .cornerRadius = 75, .isCropped = false}).image;
        QCOMPARE(whole.size(), QSize(150, 25));
        QVERIFY(whole.pixelColor(0, 0).alpha() < 50);
        QCOMPARE(whole.pixelColor(5, 12), QColor(Qt::red));
        const QImage above
            = shown({.size = {60, 50}, .cornerRadius = 8, .isRoundBelow = false}).image;
        QCOMPARE(above.pixelColor(0, 0).alpha(), 0);
        QCOMPARE(above.pixelColor(0, 49), QColor(Qt::red));
    }

    void aRotatedPhotoIsShownUpright()
    {
        m_http->reply = {200, {}, rotatedPhoto({400, 200}, 6)};
        QCOMPARE(sizeOf(u"https://a.pl/1"_s), QSize(200, 400));
        const QImage middle = shown({{60, 120}}).image;
        QCOMPARE(middle.size(), QSize(60, 120));
        QVERIFY(middle.pixelColor(30, 2).red() < 20);
        QVERIFY(middle.pixelColor(30, 117).red() > 235);
        QVERIFY(middle.pixelColor(2, 60).blue() > 235);
    }

    void hostilePicturesAreNotDecoded_data()
    {
        QTest::addColumn<QByteArray>("picture");
        QTest::addColumn<QSize>("own"); // the expected size if the user has chosen the picture
        QTest::newRow("svg") << QByteArray("<svg xmlns='http://www.w3.org/2000/svg' width='9'/>")
                             << QSize();
        QTest::newRow("a text") << QByteArray("no picture") << QSize();
        QByteArray endless = AnimatedGif::make({1, 1}, 1);
        endless.replace(6, 4, "\xff\xff\xff\xff");
        endless.replace(endless.indexOf(QByteArray(",\0\0\0\0", 5)) + 5, 4, "\xff\xff\xff\xff");
        QTest::newRow("endless") << endless << QSize();
        QTest::newRow("tiff") << fileOf({30, 20}, "tiff") << QSize(30, 20);

        const QByteArray jpeg = fileOf({30, 20}, "jpeg");
        const qsizetype scan = jpeg.indexOf("\xff\xda");
        const QByteArray scans = jpeg.sliced(scan, jpeg.size() - scan - 2);
        QTest::newRow("scans") << jpeg.first(scan) + scans.repeated(101) + "\xff\xd9" << QSize();

        const QByteArray png = filledWith(Qt::red);
        QByteArray icon = QByteArray::fromHex("00000100010028280000010020000000000016000000");
        icon[14] = char(png.size());
        icon[15] = char(png.size() >> 8);
        QTest::newRow("a png in an icon") << icon + png << QSize();
    }

    void hostilePicturesAreNotDecoded()
    {
        QFETCH(QByteArray, picture);
        m_http->reply = {200, {}, picture};
        QCOMPARE(sizeOf(u"https://a.pl/1"_s), QSize());
        QTEST(picture_decoder::sizeOf(picture, PictureMaker::user), "own");
    }

    void textsInAPictureAreNotDecompressed()
    {
        QImage picture(30, 20, QImage::Format_RGB32);
        picture.fill(Qt::red);
        picture.setText(u"short"_s, u"a"_s);
        picture.setText(u"packed"_s, QString(1'000, u'a'));
        picture.setText(u"foreign"_s, QString(1'000, u'\u0142'));
        const QByteArray file = png(picture);
        QCOMPARE(QImage::fromData(file).textKeys().size(), 3);
        const QImage read = PictureReader(file).read();
        QCOMPARE(read.textKeys(), QStringList());
        QCOMPARE(read.pixelColor(9, 9), QColor(Qt::red));
        QVERIFY(PictureReader(file.first(60)).read().isNull()); // cut off within a text
    }

    void aPictureMayBeOnePixelHigh()
    {
        m_http->reply = {200, {}, twoColours({8000, 1})};
        QCOMPARE(shown({{200, 300}}).image.size(), QSize(200, 300));
    }

    void formatsAreDetectedByTheContent()
    {
        for (const char* kind : {"png", "jpeg", "bmp", "ico", "webp"}) {
            m_http->reply = {200, {}, fileOf({30, 20}, kind)};
            const auto size = sizeOf(u"https://a.pl/%1"_s.arg(QLatin1StringView(kind)));
            QVERIFY2(size == QSize(30, 20), kind);
        }
    }

    void movingPicturesRepeat()
    {
        const QSize size(500, 400);
        m_http->reply = {200, {}, AnimatedGif::make(size, 3, 7)};
        QVERIFY(shown({{50, 40}}).moves);
        const auto movement = moving(u"https://a.pl/1"_s, size);
        for (int i = 0; i < 7; ++i) {
            const auto next = await(movement->next());
            QCOMPARE(next.value().milliseconds, 70);
            QCOMPARE(next->image.size(), QSize(50, 40));
            QCOMPARE(next->image.pixelColor(9, 9), QColor(i % 3 == 1 ? Qt::blue : Qt::red));
        }
    }

    void movingPicturesHaveACommonLimit()
    {
        m_http->reply = {200, {}, AnimatedGif::make({4000, 3001}, 2)};
        QVERIFY(!shown({{50, 40}}).moves);
        QVERIFY(!moving(u"https://a.pl/2"_s, {4000, 3001}));
        auto first = moving(u"https://a.pl/3"_s, {3000, 3000});
        QVERIFY(first);
        QVERIFY(!await(first->next())); // the picture has another size
        const size_t requests = m_http->requests.size();
        QVERIFY(!moving(u"https://a.pl/4"_s, {2000, 2000}));
        QCOMPARE(m_http->requests.size(), requests);
        first.reset();
        QVERIFY(moving(u"https://a.pl/4"_s, {2000, 2000}));
    }

    void aPictureIsDownloadedOnceWithoutAStore()
    {
        m_pictures = std::make_shared<Pictures>(m_http,
            std::make_shared<UserCache>(path(),
                std::make_shared<DatabasePasswordStore>(std::make_shared<MemoryKeyStore>())),
            m_clock, std::make_shared<LiveConnection>(m_connection));
        m_http->reply = {200, {}, AnimatedGif::make({500, 400}, 3)};
        QCOMPARE(sizeOf(u"https://a.pl/1"_s), QSize(500, 400));
        QVERIFY(!shown({{50, 40}}).image.isNull());
        QVERIFY(moving(u"https://a.pl/1"_s, {500, 400}));
        QCOMPARE(m_http->requests.size(), 1u);
        m_clock->advance(10s);
        QVERIFY(moving(u"https://a.pl/1"_s, {500, 400}));
        QCOMPARE(m_http->requests.size(), 2u);
    }

    void theOldestEntriesOfAFullCacheAreRemoved()
    {
        m_pictures.reset();
        const auto store = userCache(m_folder->path(), 1'000'000);
        for (int i = 0; i < 30; ++i)
            await(wait(store->write(QString::number(i), QByteArray(90'000, char(i)))));
        QCOMPARE(await(store->read(u"0"_s)), std::nullopt);
        QCOMPARE(await(store->read(u"29"_s)), QByteArray(90'000, char(29)));
        QVERIFY(QFileInfo(path()).size() < 1'300'000);
    }

    void aCacheFileThatCantBeReadIsReplaced()
    {
        m_pictures.reset();
        QFile file(path());
        QVERIFY(file.open(QFile::WriteOnly) && file.write(QByteArray(10'000, 'x')) > 0);
        file.close();
        start();
        m_http->reply = {200, {}, twoColours({40, 20})};
        QVERIFY(!shown({{20, 20}}).image.isNull());
        start();
        QVERIFY(!shown({{20, 20}}).image.isNull());
        QCOMPARE(m_http->requests.size(), 1u);
    }

    void picturesAreShownWhenTheDiskIsFull()
    {
        m_pictures.reset();
        const FullDisk disk(1000);
        start();
        m_http->reply = {200, {}, twoColours({40, 20})};
        QCOMPARE(shown({{20, 20}}).image.size(), QSize(20, 20));
        QCOMPARE(shown({{10, 10}}).image.size(), QSize(10, 10));
    }

    void viewsOfAPictureShareOneRequest()
    {
        const auto http = std::make_shared<ManualTransport>();
        m_pictures = userPictures(http, m_folder->path());
        std::vector<QSize> sizes;
        std::vector<Subscription> views;
        for (const int side : {30, 30, 20}) {
            views.push_back(m_pictures->follow({u"https://a.pl/1"_s}, {{side, side}},
                [&](const ShownPicture& picture) { sizes.push_back(picture.image.size()); }));
        }
        QTRY_COMPARE(http->requests.size(), 1u);
        views[0] = {};
        QVERIFY(!http->requests[0].stop.stop_requested());
        http->requests[0].answer.completeOnce(HttpReply{200, {}, twoColours({40, 40})});
        QTRY_COMPARE(sizes.size(), 2u);
        QCOMPARE(sizes[0] + sizes[1], QSize(50, 50));
        QCOMPARE(http->requests.size(), 1u);
    }

    // Thousands of requests may be cancelled, for example while the user scrolls past pictures.
    void cancelledPicturesDontDelayOthers()
    {
        const auto http = std::make_shared<ManualTransport>();
        m_pictures = userPictures(http, m_folder->path());
        bool isShown = false;
        std::vector<Subscription> cancelled;
        for (int i = 0; i < 20'000; ++i) {
            cancelled.push_back(m_pictures->follow({u"https://a.pl/%1"_s.arg(i)}, {{20, 20}},
                [](const ShownPicture& /*picture*/) { QFAIL("This picture was cancelled"); }));
        }
        QTRY_COMPARE(http->requests.size(), 4u);
        cancelled.clear();
        for (const auto& request : http->requests)
            QVERIFY(request.stop.stop_requested());
        const auto view = m_pictures->follow({u"https://a.pl/seen"_s}, {{20, 20}},
            [&](const ShownPicture& picture) { isShown = !picture.image.isNull(); });
        QTRY_COMPARE(http->requests.back().address, u"https://a.pl/seen"_s);
        QVERIFY(http->requests.size() < 20);
        http->requests.back().answer.completeOnce(HttpReply{200, {}, twoColours({40, 40})});
        QTRY_VERIFY(isShown);
    }

    void slowPicturesDontDelayOthers()
    {
        const auto http = std::make_shared<ManualTransport>();
        m_pictures = userPictures(http, m_folder->path(), m_clock);
        std::map<QString, bool> isShown;
        const auto follow = [&](const QString& address, bool isAvatar = false) {
            return m_pictures->follow({address, isAvatar, int(isAvatar)}, {{20, 20}},
                [&, address](
                    const ShownPicture& picture) { isShown[address] = !picture.image.isNull(); });
        };
        const HttpReply picture{200, {}, filledWith(Qt::red)};
        std::vector<Subscription> slow;
        for (int i = 0; i < 4; ++i)
            slow.push_back(follow(u"https://a.pl/slow%1"_s.arg(i)));
        QTRY_COMPARE(http->requests.size(), 4u);
        const auto next = follow(u"https://a.pl/next"_s);
        const auto avatar = follow(u"https://a.pl/avatar"_s, true);
        QTRY_COMPARE(http->requests.size(), 5u);
        http->requests[4].answer.completeOnce(picture);
        QTRY_VERIFY(isShown[u"https://a.pl/avatar"_s]);
        QCOMPARE(http->requests.size(), 5u);

        m_clock->advance(30s);
        QTRY_COMPARE(http->requests.size(), 6u);
        http->requests[5].answer.completeOnce(picture);
        QTRY_VERIFY(isShown[u"https://a.pl/next"_s]);
        http->requests[0].answer.completeOnce(picture);
        QTRY_COMPARE(isShown.size(), 3u);
        slow.clear();
        QVERIFY(http->requests[1].stop.stop_requested());
    }

    // A stopped request may end late, for example while its host is looked up.
    void aNewRequestDoesntWaitForACancelledOne()
    {
        const auto http = std::make_shared<ManualTransport>();
        http->ignoresStop = true;
        m_pictures = userPictures(http, m_folder->path(), m_clock);
        bool isShown = false;
        const auto follow = [&] {
            return m_pictures->follow({u"https://a.pl/1"_s}, {{20, 20}},
                [&](const ShownPicture& picture) { isShown = !picture.image.isNull(); });
        };
        Subscription view = follow();
        QTRY_COMPARE(http->requests.size(), 1u);
        view = {};
        view = follow();
        QTRY_COMPARE(http->requests.size(), 2u);
        http->requests[0].answer.completeOnce(std::nullopt);
        http->requests[1].answer.completeOnce(HttpReply{200, {}, filledWith(Qt::red)});
        QTRY_VERIFY(isShown);
    }

    void aMovingPictureIsCancelledWithItsView()
    {
        const auto http = std::make_shared<ManualTransport>();
        m_pictures = userPictures(http, m_folder->path(), m_clock);
        std::stop_source view;
        const auto movement
            = m_pictures->movingPicture({u"https://a.pl/1"_s}, {9, 9}, {{9, 9}}, view.get_token());
        QTRY_COMPARE(http->requests.size(), 1u);
        view.request_stop();
        QVERIFY(http->requests[0].stop.stop_requested());
        QTRY_VERIFY(movement.await_ready());
    }

    void anAvatarIsShownUntilItsNextVersionIsLoaded()
    {
        const PictureForm form{.size = {20, 20}, .cornerRadius = 10, .isCropped = false};
        QList<QColor> seen;
        const auto follow = [&](int version) {
            return m_pictures->follow({u"https://a.pl/1?t=%1"_s.arg(version), true, version}, form,
                [&](const ShownPicture& picture) {
                    seen.append(picture.image.isNull() ? QColor(Qt::white)
                                                       : picture.image.pixelColor(10, 10));
                });
        };
        m_http->reply = {200, {}, filledWith(Qt::red)};
        Subscription view = follow(1);
        QTRY_COMPARE(seen, QList<QColor>{Qt::red});
        QVERIFY(!m_http->requests[0].followsRedirects);

        m_http->reply.reset();
        view = follow(2);
        QTRY_COMPARE(m_http->requests.size(), 2u);
        m_http->reply = {200, {}, filledWith(Qt::blue)};
        m_clock->advance(30s);
        QTRY_COMPARE(seen, (QList<QColor>{Qt::red, Qt::red, Qt::blue}));

        m_http->reply = {404, {}, {}};
        view = follow(3);
        QTRY_COMPARE(seen.size(), 5);
        start(); // the cache also stores that this version has no picture
        view = follow(3);
        QTRY_COMPARE(seen.size(), 6);
        QCOMPARE(seen.last(), QColor(Qt::white));
        QCOMPARE(m_http->requests.size(), 4u);
    }

    void noLargeAvatarIsDecoded()
    {
        const PictureForm form{{20, 20}};
        const auto avatar = filledWith(Qt::red, {2001, 1});
        QVERIFY(picture_decoder::decode(avatar, form, PictureMaker::colleague).image.isNull());
        QVERIFY(!picture_decoder::decode(avatar, form).image.isNull());
        QVERIFY(
            !picture_decoder::decode(filledWith(Qt::red, {2000, 1}), form, PictureMaker::colleague)
                .image.isNull());
    }

    // Photos can have eight orientations.
    void aPartIsCutFromTheUprightPhoto()
    {
        const QRect part(40, 160, 80, 64);
        for (char orientation = 1; orientation <= 8; ++orientation) {
            const QByteArray photo = rotatedPhoto({320, 240}, orientation);
            const QImage whole = picture_decoder::part(
                photo, QRect(QPoint(), picture_decoder::sizeOf(photo)), {320, 320});
            QVERIFY(!whole.isNull());
            const QSize size = picture_decoder::sizeOf(photo);
            QCOMPARE(size, orientation < 5 ? QSize(320, 240) : QSize(240, 320));
            const QImage seen = picture_decoder::part(photo, part, {2, 2});
            for (const QPoint place : {QPoint(0, 0), QPoint(1, 0), QPoint(0, 1), QPoint(1, 1)}) {
                const QPoint inPicture
                    = part.topLeft() + QPoint(20 + 40 * place.x(), 16 + 32 * place.y());
                const QColor expected = whole.pixelColor(
                    inPicture.x() * 320 / size.width(), inPicture.y() * 320 / size.height());
                const QColor found = seen.pixelColor(place);
                QVERIFY(std::abs(found.red() - expected.red()) < 12);
                QVERIFY(std::abs(found.blue() - expected.blue()) < 12);
            }
        }
    }

    void aPartOfALargePngIsScaledWhileReading()
    {
        // Too large for Qt's memory limit without scaling.
        const QByteArray picture = twoColours({8000, 5000});
        const QImage seen = picture_decoder::part(picture, {3900, 100, 200, 200}, {100, 100});
        QCOMPARE(seen.size(), QSize(100, 100));
        QCOMPARE(seen.pixelColor(20, 50), QColor(Qt::red));
        QCOMPARE(seen.pixelColor(80, 50), QColor(Qt::blue));
    }

    void aLargePhotoIsScaledWhileReading()
    {
        const QByteArray photo = fileOf({7000, 4900}, "jpeg"); // above Qt's memory limit
        for (const QSize size : {QSize(311, 315), QSize(510, 315)})
            QCOMPARE(picture_decoder::decode(photo, {size}).image.size(), size);
    }

    void onlyPicturesAreOpened()
    {
        const auto open = [](const QByteArray& content) {
            return await(openPickedImage({u"x.jpg"_s, content}));
        };
        QVERIFY(!open("a text"));
        QVERIFY(!open(twoColours({300, 200}).left(200)));
        const auto picture = open(twoColours({3000, 20}));
        QVERIFY(picture);
        QCOMPARE(picture->size, QSize(3000, 20));
        QCOMPARE(picture->preview.size(), QSize(1600, 10));
        const auto cut = await(cropAndScaleImage(picture->bytes, {1490, 0, 20, 20}, {10, 10}));
        QCOMPARE(QImage::fromData(cut).size(), QSize(10, 10));
    }

    void sentPicturesAreUprightAndStillMove()
    {
        const auto sent = [](const QByteArray& picture) {
            return await(convertImageAttachment({u"a.png"_s, picture}));
        };
        const auto photo = sent(rotatedPhoto({300, 200}, 6));
        QCOMPARE(photo.name, u"a.jpg");
        QCOMPARE(QImage::fromData(std::get<QByteArray>(photo.content)).size(), QSize(200, 300));
        QCOMPARE(sent(AnimatedGif::make({300, 300}, 2)).name, u"a.png");
    }

private:
    // Red increases to the right, blue to the bottom.
    static QByteArray rotatedPhoto(QSize size, char orientation)
    {
        QImage image(size, QImage::Format_RGB32);
        for (int y = 0; y < size.height(); ++y) {
            for (int x = 0; x < size.width(); ++x)
                image.setPixel(x, y, qRgb(x * 255 / size.width(), 128, y * 255 / size.height()));
        }
        QByteArray photo;
        QBuffer buffer(&photo);
        image.save(&buffer, "JPEG", 95);
        QByteArray exif = QByteArray::fromHex("ffe10022457869660000"
                                              "49492a0008000000"
                                              "0100"
                                              "120103000100000000000000"
                                              "00000000");
        exif[28] = orientation;
        return photo.insert(2, exif);
    }

    static QByteArray fileOf(QSize size, const char* kind)
    {
        QImage picture(size, QImage::Format_RGB32);
        picture.fill(Qt::darkGreen);
        QByteArray file;
        QBuffer buffer(&file);
        picture.save(&buffer, kind);
        return file;
    }

    static Task<bool> wait(Task<> task)
    {
        co_await task;
        co_return true;
    }

    QString path() const { return m_folder->filePath(u"previews.sqlite"_s); }

    // Simulates a restart of the program.
    void start()
    {
        m_pictures.reset();
        QThreadPool::globalInstance()->waitForDone();
        m_pictures = userPictures(m_http, m_folder->path(), m_clock, m_connection);
    }

    ShownPicture shown(const PictureForm& form, const QString& address = u"https://a.pl/1"_s)
    {
        std::optional<ShownPicture> shown;
        const auto view = m_pictures->follow(
            {address}, form, [&](const ShownPicture& picture) { shown = picture; });
        [&] { QTRY_VERIFY(shown); }();
        return shown.value_or(ShownPicture());
    }

    // Null if the picture may be loaded later; an invalid size if it can never be loaded.
    std::optional<QSize> sizeOf(const QString& address)
    {
        const ShownPicture picture = shown({}, address);
        return picture.mayLoadLater ? std::nullopt : std::optional(picture.size);
    }

    std::shared_ptr<MovingPicture> moving(const QString& address, QSize size)
    {
        return await(m_pictures->movingPicture({address}, size, {{50, 40}}, {}));
    }

    std::unique_ptr<QTemporaryDir> m_folder;
    std::shared_ptr<FakeHttpTransport> m_http;
    const std::shared_ptr<FakeClock> m_clock = std::make_shared<FakeClock>();
    const ValuePublisher<int> m_connection{1};
    std::shared_ptr<Pictures> m_pictures;
};

QTEST_MAIN(PicturesTest)
#include "pictures_test.moc"
