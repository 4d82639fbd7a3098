#include "fakes/animated_gif.h"
#include "fakes/fake_http_transport.h"
#include "fakes/memory_stores.h"
#include "feature/attachments/infrastructure/downloaded_pictures.h"
#include "result_of.h"

#include <QBuffer>
#include <QTemporaryDir>

using namespace Qt::StringLiterals;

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

class PicturesTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        m_folder = std::make_unique<QTemporaryDir>();
        m_secrets->secrets = {{u"database_password"_s, u"secret"_s}};
        m_http = std::make_shared<FakeHttpTransport>();
        start();
    }
    void cleanup() { m_pictures.reset(); }

    void aPictureIsDownloadedOnceAndShowsOffline()
    {
        m_http->reply = {200, {}, twoColours({40, 20})};
        QCOMPARE(resultOf(m_pictures->fetch(u"https://a.pl/1"_s)), QSize(40, 20));
        QCOMPARE(shown({{20, 20}}).image.size(), QSize(20, 20));
        QVERIFY(m_http->requests[0].followsRedirects);
        QVERIFY(m_http->requests[0].headers.isEmpty());

        start();
        m_http->reply.reset();
        QCOMPARE(shown({{20, 20}}).image.size(), QSize(20, 20));
        QCOMPARE(m_http->requests.size(), 1u);
        QVERIFY(!m_pictures->known(u"https://a.pl/1"_s, {{20, 20}}).image.isNull());

        QFile file(path());
        QVERIFY(file.open(QFile::ReadOnly));
        const QByteArray content = file.readAll();
        QVERIFY(content.size() > 1000);
        QVERIFY(!content.contains("a.pl") && !content.contains("PNG"));
    }

    void whatCantBeHadNowMayComeLater()
    {
        const QString address = u"https://a.pl/1"_s;
        QCOMPARE(resultOf(m_pictures->fetch(address)), std::nullopt);
        m_http->reply = {503, {}, {}};
        QCOMPARE(resultOf(m_pictures->fetch(address)), std::nullopt);
        m_http->reply = {404, {}, {}};
        QCOMPARE(resultOf(m_pictures->fetch(address)), QSize());
        QCOMPARE(resultOf(m_pictures->fetch(u"file:///etc/passwd"_s)), QSize());
        QCOMPARE(m_http->requests.size(), 3u);
    }

    void theMiddleIsShownWithRoundCorners()
    {
        m_http->reply = {200, {}, twoColours({300, 50})};
        const QImage cropped = shown({{60, 50}}).image;
        QCOMPARE(cropped.pixelColor(10, 25), QColor(Qt::red));
        QCOMPARE(cropped.pixelColor(50, 25), QColor(Qt::blue));
        const QImage whole
            = shown({.size = {150, 150}, .cornerRadius = 8, .isCropped = false}).image;
        QCOMPARE(whole.size(), QSize(150, 25));
        QCOMPARE(whole.pixelColor(0, 0).alpha(), 0);
        const QImage above
            = shown({.size = {60, 50}, .cornerRadius = 8, .isRoundBelow = false}).image;
        QCOMPARE(above.pixelColor(0, 0).alpha(), 0);
        QCOMPARE(above.pixelColor(0, 49), QColor(Qt::red));
    }

    void aTurnedPhotoStandsUpright()
    {
        QByteArray photo;
        QBuffer buffer(&photo);
        QImage::fromData(twoColours({400, 200})).save(&buffer, "JPEG", 95);
        // Says that the camera was turned to the right.
        photo.insert(2,
            QByteArray::fromHex("ffe10022457869660000"
                                "49492a0008000000"
                                "0100"
                                "120103000100000006000000"
                                "00000000"));
        m_http->reply = {200, {}, photo};
        QCOMPARE(resultOf(m_pictures->fetch(u"https://a.pl/1"_s)), QSize(200, 400));
        const QImage middle = shown({{60, 20}}).image;
        QCOMPARE(middle.size(), QSize(60, 20));
        QVERIFY(middle.pixelColor(30, 2).red() > 200);
        QVERIFY(middle.pixelColor(30, 17).blue() > 200);
    }

    void hostilePicturesCostNothing()
    {
        const auto sizeOf = [&](const QByteArray& picture) {
            m_http->reply = {200, {}, picture};
            return resultOf(m_pictures->fetch(u"https://a.pl/%1"_s.arg(++m_lastNumber)));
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

    void aPictureMoves()
    {
        m_http->reply = {200, {}, AnimatedGif::make({500, 400}, 3, 7)};
        QVERIFY(shown({{50, 40}}).moves);
        const auto movement
            = resultOf(m_pictures->movingPicture(u"https://a.pl/1"_s, {.size = {50, 40}}));
        for (int i = 0; i < 7; ++i) {
            const auto next = resultOf(movement->next());
            QCOMPARE(next.value().milliseconds, 70);
            QCOMPARE(next->image.size(), QSize(50, 40));
            QCOMPARE(next->image.pixelColor(9, 9), QColor(i % 3 == 1 ? Qt::blue : Qt::red));
        }
    }

    void theOldestGoWhenThereAreTooMany()
    {
        const auto passwords = std::make_shared<DatabasePasswordStore>(m_secrets);
        const auto store = std::make_shared<PreviewStore>(path() + u'2', passwords, 1'000'000);
        for (int i = 0; i < 30; ++i)
            resultOf(wait(store->write(QString::number(i), QByteArray(90'000, char(i)))));
        QCOMPARE(resultOf(store->read(u"0"_s)), std::nullopt);
        QCOMPARE(resultOf(store->read(u"29"_s)), QByteArray(90'000, char(29)));
        QVERIFY(QFileInfo(path() + u'2').size() < 1'300'000);
    }

    void aFileThatCantBeReadIsMadeAnew()
    {
        m_secrets->secrets[u"database_password"_s] = u"another"_s;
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

private:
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
        m_pictures = std::make_shared<DownloadedPictures>(m_http,
            std::make_shared<PreviewStore>(
                path(), std::make_shared<DatabasePasswordStore>(m_secrets)));
    }

    ShownPicture shown(const PictureForm& form)
    {
        return resultOf(m_pictures->picture(u"https://a.pl/1"_s, form, m_secrets));
    }

    std::unique_ptr<QTemporaryDir> m_folder;
    std::shared_ptr<MemoryKeyStore> m_secrets = std::make_shared<MemoryKeyStore>();
    std::shared_ptr<FakeHttpTransport> m_http;
    std::shared_ptr<DownloadedPictures> m_pictures;
    int m_lastNumber = 1;
};

QTEST_MAIN(PicturesTest)
#include "pictures_test.moc"
