#include "core/pictures/picked_image.h"
#include "core/pictures/pictures.h"

#include "fakes/animated_gif.h"
#include "fakes/fake_clock.h"
#include "fakes/fake_http_transport.h"
#include "fakes/user_pictures.h"
#include "full_disk.h"
#include "result_of.h"

#include <QBuffer>
#include <QTemporaryDir>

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

static QByteArray onlyIn(QColor colour, QSize size = {40, 40})
{
    QImage image(size, QImage::Format_RGB32);
    image.fill(colour);
    return png(image);
}

// Answers when a test says so, or when it is told to stop.
class PatientTransport : public HttpTransport {
public:
    struct Request {
        QString address;
        std::stop_token stop;
        OnceCompleter<std::optional<HttpReply>> answer;
    };

    Task<std::optional<HttpReply>> send(HttpRequest request) override
    {
        const OnceCompleter<std::optional<HttpReply>> answer;
        requests.push_back({request.url.toString(), request.stop, answer});
        const std::stop_callback stop(
            request.stop, [answer] { answer.completeOnce(std::nullopt); });
        co_return co_await answer;
    }

    std::vector<Request> requests;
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

    void aPictureIsDownloadedOnceAndShowsOffline()
    {
        m_http->reply = {200, {}, twoColours({40, 20})};
        QCOMPARE(resultOf(m_pictures->fetch({u"https://a.pl/1"_s})), QSize(40, 20));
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

    void whatCantBeHadNowMayComeLater()
    {
        const QString address = u"https://a.pl/1"_s;
        QCOMPARE(resultOf(m_pictures->fetch({address})), std::nullopt);
        m_http->reply = {503, {}, {}};
        QCOMPARE(resultOf(m_pictures->fetch({address})), std::nullopt);
        m_http->reply = {404, {}, {}};
        QCOMPARE(resultOf(m_pictures->fetch({address})), QSize());
        QCOMPARE(resultOf(m_pictures->fetch({u"file:///etc/passwd"_s})), QSize());
        QCOMPARE(m_http->requests.size(), 3u);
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

    void aTurnedPhotoStandsUpright()
    {
        m_http->reply = {200, {}, turnedPhoto({400, 200}, 6)};
        QCOMPARE(resultOf(m_pictures->fetch({u"https://a.pl/1"_s})), QSize(200, 400));
        const QImage middle = shown({{60, 120}}).image;
        QCOMPARE(middle.size(), QSize(60, 120));
        QVERIFY(middle.pixelColor(30, 2).red() < 20);
        QVERIFY(middle.pixelColor(30, 117).red() > 235);
        QVERIFY(middle.pixelColor(2, 60).blue() > 235);
    }

    void hostilePicturesCostNothing()
    {
        const auto sizeOf = [&](const QByteArray& picture) {
            m_http->reply = {200, {}, picture};
            return resultOf(m_pictures->fetch({u"https://a.pl/%1"_s.arg(++m_lastNumber)}));
        };
        QByteArray huge = AnimatedGif::make({1, 1}, 1);
        huge.replace(6, 4, "\xff\xff\xff\xff");
        huge.replace(huge.indexOf(QByteArray(",\0\0\0\0", 5)) + 5, 4, "\xff\xff\xff\xff");
        QCOMPARE(sizeOf(huge), QSize());
        QCOMPARE(sizeOf("<svg xmlns='http://www.w3.org/2000/svg' width='9' height='9'/>"), QSize());
        QCOMPARE(sizeOf("no picture"), QSize());

        m_http->reply = {200, {}, twoColours({8000, 1})};
        QCOMPARE(shown({{200, 300}}).image.size(), QSize(200, 300));
    }

    void everyKindIsKnownByItsContent()
    {
        for (const char* kind : {"png", "jpeg", "bmp", "ico", "tiff", "webp"}) {
            QByteArray picture;
            QBuffer buffer(&picture);
            QVERIFY2(QImage(30, 20, QImage::Format_RGB32).save(&buffer, kind), kind);
            m_http->reply = {200, {}, picture};
            const QString address = u"https://a.pl/%1"_s.arg(QLatin1StringView(kind));
            QVERIFY2(resultOf(m_pictures->fetch({address})) == QSize(30, 20), kind);
        }
    }

    void aPictureMoves()
    {
        m_http->reply = {200, {}, AnimatedGif::make({500, 400}, 3, 7)};
        QVERIFY(shown({{50, 40}}).moves);
        const auto movement
            = resultOf(m_pictures->movingPicture({u"https://a.pl/1"_s}, {.size = {50, 40}}));
        for (int i = 0; i < 7; ++i) {
            const auto next = resultOf(movement->next());
            QCOMPARE(next.value().milliseconds, 70);
            QCOMPARE(next->image.size(), QSize(50, 40));
            QCOMPARE(next->image.pixelColor(9, 9), QColor(i % 3 == 1 ? Qt::blue : Qt::red));
        }
    }

    void theOldestGoWhenThereAreTooMany()
    {
        m_pictures.reset();
        const auto store = userCache(m_folder->path(), 1'000'000);
        for (int i = 0; i < 30; ++i)
            resultOf(wait(store->write(QString::number(i), QByteArray(90'000, char(i)))));
        QCOMPARE(resultOf(store->read(u"0"_s)), std::nullopt);
        QCOMPARE(resultOf(store->read(u"29"_s)), QByteArray(90'000, char(29)));
        QVERIFY(QFileInfo(path()).size() < 1'300'000);
    }

    void aFileThatCantBeReadIsMadeAnew()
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

    void onAFullDiskPicturesShow()
    {
        m_pictures.reset();
        const FullDisk disk(1000);
        start();
        m_http->reply = {200, {}, twoColours({40, 20})};
        QCOMPARE(shown({{20, 20}}).image.size(), QSize(20, 20));
        QCOMPARE(shown({{10, 10}}).image.size(), QSize(10, 10));
    }

    void manyWhoAskShareOneRequest()
    {
        const auto http = std::make_shared<PatientTransport>();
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

    // As when somebody scrolls through thousands.
    void whatNobodyWaitsForHoldsUpNoOther()
    {
        const auto http = std::make_shared<PatientTransport>();
        m_pictures = userPictures(http, m_folder->path());
        bool isShown = false;
        std::vector<Subscription> passing;
        for (int i = 0; i < 20'000; ++i) {
            passing.push_back(m_pictures->follow({u"https://a.pl/%1"_s.arg(i)}, {{20, 20}},
                [](const ShownPicture& /*picture*/) { QFAIL("Nobody looks at it"); }));
        }
        QTRY_COMPARE(http->requests.size(), 4u);
        passing.clear();
        for (const auto& request : http->requests)
            QVERIFY(request.stop.stop_requested());
        const auto view = m_pictures->follow({u"https://a.pl/seen"_s}, {{20, 20}},
            [&](const ShownPicture& picture) { isShown = !picture.image.isNull(); });
        QTRY_COMPARE(http->requests.back().address, u"https://a.pl/seen"_s);
        QVERIFY(http->requests.size() < 20);
        http->requests.back().answer.completeOnce(HttpReply{200, {}, twoColours({40, 40})});
        QTRY_VERIFY(isShown);
    }

    void anAvatarStaysUntilTheNextVersionIsThere()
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
        m_http->reply = {200, {}, onlyIn(Qt::red)};
        Subscription view = follow(1);
        QTRY_COMPARE(seen, QList<QColor>{Qt::red});
        QVERIFY(!m_http->requests[0].followsRedirects);

        m_http->reply.reset();
        view = follow(2);
        QTRY_COMPARE(m_http->requests.size(), 2u);
        m_http->reply = {200, {}, onlyIn(Qt::blue)};
        m_clock->advance(30s);
        QTRY_COMPARE(seen, (QList<QColor>{Qt::red, Qt::red, Qt::blue}));

        m_http->reply = {404, {}, {}};
        view = follow(3);
        QTRY_COMPARE(seen.size(), 5);
        start(); // also after a restart: there is none of this version
        view = follow(3);
        QTRY_COMPARE(seen.size(), 6);
        QCOMPARE(seen.last(), QColor(Qt::white));
        QCOMPARE(m_http->requests.size(), 4u);
    }

    void noLargeAvatarIsDecoded()
    {
        const PictureForm form{{20, 20}};
        const auto avatar = onlyIn(Qt::red, {2001, 1});
        QVERIFY(picture_decoder::decode(avatar, form, PictureMaker::colleague).image.isNull());
        QVERIFY(!picture_decoder::decode(avatar, form).image.isNull());
        QVERIFY(!picture_decoder::decode(onlyIn(Qt::red, {2000, 1}), form, PictureMaker::colleague)
                .image.isNull());
    }

    // Cameras note how they were held, in eight ways.
    void aPartOfAPhotoIsWhatIsSeenThere()
    {
        const QRect part(40, 160, 80, 64);
        for (char turn = 1; turn <= 8; ++turn) {
            const QByteArray photo = turnedPhoto({320, 240}, turn);
            const QImage whole = picture_decoder::part(
                photo, QRect(QPoint(), picture_decoder::sizeOf(photo)), {320, 320});
            QVERIFY(!whole.isNull());
            const QSize size = picture_decoder::sizeOf(photo);
            QCOMPARE(size, turn < 5 ? QSize(320, 240) : QSize(240, 320));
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

    void aFileThatIsReadOnlyWholeIsReadSmaller()
    {
        // Larger than Qt reads at once.
        const QByteArray picture = twoColours({8000, 5000});
        const QImage seen = picture_decoder::part(picture, {3900, 100, 200, 200}, {100, 100});
        QCOMPARE(seen.size(), QSize(100, 100));
        QCOMPARE(seen.pixelColor(20, 50), QColor(Qt::red));
        QCOMPARE(seen.pixelColor(80, 50), QColor(Qt::blue));
    }

    void onlyPicturesAreOpened()
    {
        const auto open = [](const QByteArray& content) {
            return resultOf(openPickedImage({u"x.jpg"_s, content}));
        };
        QVERIFY(!open("a text"));
        QVERIFY(!open(twoColours({300, 200}).left(200)));
        const auto picture = open(twoColours({3000, 20}));
        QVERIFY(picture);
        QCOMPARE(picture->size, QSize(3000, 20));
        QCOMPARE(picture->preview.size(), QSize(1600, 10));
        const auto cut = resultOf(cropAndScaleImage(picture->bytes, {1490, 0, 20, 20}, {10, 10}));
        QCOMPARE(QImage::fromData(cut).size(), QSize(10, 10));
    }

private:
    // Darker to the left, bluer to the bottom.
    static QByteArray turnedPhoto(QSize size, char turn)
    {
        QImage image(size, QImage::Format_RGB32);
        for (int y = 0; y < size.height(); ++y) {
            for (int x = 0; x < size.width(); ++x)
                image.setPixel(x, y, qRgb(x * 255 / size.width(), 128, y * 255 / size.height()));
        }
        QByteArray photo;
        QBuffer buffer(&photo);
        image.save(&buffer, "JPEG", 95);
        QByteArray note = QByteArray::fromHex("ffe10022457869660000"
                                              "49492a0008000000"
                                              "0100"
                                              "120103000100000000000000"
                                              "00000000");
        note[28] = turn;
        return photo.insert(2, note);
    }

    static Task<bool> wait(Task<> task)
    {
        co_await task;
        co_return true;
    }

    QString path() const { return m_folder->filePath(u"previews.sqlite"_s); }

    // As at the next start of the program.
    void start()
    {
        m_pictures.reset();
        QThreadPool::globalInstance()->waitForDone();
        m_pictures = userPictures(m_http, m_folder->path(), m_clock);
    }

    ShownPicture shown(const PictureForm& form)
    {
        std::optional<ShownPicture> shown;
        const auto view = m_pictures->follow(
            {u"https://a.pl/1"_s}, form, [&](const ShownPicture& picture) { shown = picture; });
        [&] { QTRY_VERIFY(shown); }();
        return shown.value_or(ShownPicture());
    }

    std::unique_ptr<QTemporaryDir> m_folder;
    std::shared_ptr<FakeHttpTransport> m_http;
    const std::shared_ptr<FakeClock> m_clock = std::make_shared<FakeClock>();
    std::shared_ptr<Pictures> m_pictures;
    int m_lastNumber = 1;
};

QTEST_MAIN(PicturesTest)
#include "pictures_test.moc"
