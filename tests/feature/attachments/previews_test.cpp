#include "await.h"
#include "fakes/fake_http_transport.h"
#include "feature/attachments/domain/message_previews.h"
#include "feature/attachments/infrastructure/rest_peeks.h"

#include <QJsonArray>
#include <QJsonObject>
#include <QTest>

using namespace Qt::StringLiterals;
using Kind = PeekState::Kind;

static QByteArray reply(const QByteArray& objects)
{
    return "{\"result\": {\"status\": 0, \"objects\": [" + objects + "]}}";
}

// The replies of the preview service, and how a message arranges its previews.
class PreviewsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void theServiceDescribesLinks_data()
    {
        QTest::addColumn<QByteArray>("object");
        QTest::addColumn<QString>("outcome"); // type, file name, small and large picture
        // A raw string can't have two slashes here: moc takes them for a comment.
        const auto add = [](const char* name, const char* object, const QString& outcome) {
            QTest::newRow(name) << QByteArray(object) << outcome;
        };
        add("a page", R"("link": "https:\/\/a.pl/b", "type": "link", "title": "T")", u"3 T  "_s);
        add("a picture by its name",
            R"("link": "https:\/\/a.pl/b.PNG?c=d", "type": "link", "image": "http:\/\/a.pl/i")",
            u"0 b.PNG http://a.pl/i http://a.pl/i"_s);
        add("a drawing", R"("link": "https:\/\/a.pl/b.svg", "type": "Link")", u"4 b.svg  "_s);
        add("pictures in two sizes",
            R"("link": "https:\/\/a.pl/", "type": "image", "fileName": "f",
               "thumbnail": "https:\/\/a.pl/t?dim=1000x500&k=a%2Bb&rotate=90", "image": "x")",
            u"0 f https://a.pl/t?k=a%2Bb&dim=1000x500&rotate=auto "
            "https://a.pl/t?k=a%2Bb&dim=4000x2000&rotate=auto"_s);
        add("a file of this machine",
            R"("link": "l", "type": "image", "image": "file:\/\/\/etc/passwd")", u"0 l  "_s);
    }

    void theServiceDescribesLinks()
    {
        QFETCH(QByteArray, object);
        QFETCH(QString, outcome);
        const auto peeks = readPeeks(
            QJsonDocument::fromJson(reply("{\"host\": \"a.pl\", " + object + "}"))[u"result"_s]
                .toObject());
        QCOMPARE(peeks.size(), 1);
        const Peek& peek = peeks.first();
        QCOMPARE(
            u"%1 %2 %3 %4"_s.arg(int(peek.type)).arg(peek.fileName, peek.imageUrl, peek.previewUrl),
            outcome);
    }

    void directionMarksAreRemovedFromFileNames()
    {
        const QJsonObject file{{u"link"_s, u"l"_s}, {u"host"_s, u"a.pl"_s}, {u"type"_s, u"file"_s},
            {u"fileName"_s, u"faktura\u202efdp.exe"_s}};
        const auto peeks = readPeeks({{u"status"_s, 0}, {u"objects"_s, QJsonArray{file}}});
        QCOMPARE(peeks.first().fileName, u"fakturafdp.exe");
    }

    void aMatchingPreviewIsPreferredToTheFirst()
    {
        const auto http = std::make_shared<FakeHttpTransport>();
        const GetPeekUseCase getPeek{std::make_shared<RestPeeks>(fakeApiHttpClient(http))};
        const auto peekOf = [&](const QString& link) {
            const auto peek = await(getPeek(link));
            return peek ? peek->link : QString();
        };
        http->reply = {200, {}, reply(R"({"link": "a", "host": "", "type": "link"},
                                         {"link": "b&c", "host": "", "type": "link"})")};
        QCOMPARE(peekOf(u"b&c"_s), u"b&c");
        QCOMPARE(http->requests.back().url.toEncoded(), "http://service.test/peeks?url=b%26c");
        QCOMPARE(peekOf(u"d"_s), u"a");
        http->reply->body = reply("");
        QCOMPARE(peekOf(u"a"_s), QString());
        http->reply->body = reply(R"({"link": "a", "host": "", "type": "image",
                                      "thumbnail": "http:\/\/a.pl/?dim=0x5"})");
        QCOMPARE(peekOf(u"a"_s), QString());
    }

    // Each link is named after the type or the state of its preview.
    void aMessageShowsItsAttachments_data()
    {
        QTest::addColumn<QString>("text");
        QTest::addColumn<bool>("isLate");
        QTest::addColumn<QString>("shown");
        QTest::newRow("an uploaded file") << u"file"_s << false << u"file"_s;
        QTest::newRow("a file with words") << u"look: file"_s << false << u"text file"_s;
        QTest::newRow("pictures") << u"image1 image2\nimage1"_s << false << u"image1 image2"_s;
        QTest::newRow("a page") << u"page1"_s << false << u"text row:page1"_s;
        QTest::newRow("two pages") << u"page1 page2"_s << false << u"text row:page1"_s;
        QTest::newRow("a page with a picture")
            << u"page1 rich1 rich2"_s << false << u"text card:rich1"_s;
        QTest::newRow("unknown") << u"unknown"_s << false << u"text row:unknown"_s;
        QTest::newRow("the surest page") << u"unknown page1"_s << false << u"text row:page1"_s;
        QTest::newRow("the surest file") << u"broken file"_s << false << u"file broken"_s;
        QTest::newRow("a picture without a picture") << u"broken"_s << false << u"broken"_s;
        QTest::newRow("loading") << u"loading"_s << false << QString();
        QTest::newRow("loading for long") << u"loading"_s << true << u"text"_s;
        QTest::newRow("a part is loading") << u"loading file"_s << true << u"text file"_s;
        QTest::newRow("no network") << u"lost"_s << true << u"text"_s;
        QTest::newRow("a slow picture") << u"slow"_s << true << u"slow"_s;
        QTest::newRow("a page whose picture is slow") << u"bare"_s << true << u"text row:bare"_s;
        QTest::newRow("a page at first") << u"bare"_s << false << QString();
    }

    void aMessageShowsItsAttachments()
    {
        QFETCH(QString, text);
        QFETCH(bool, isLate);
        QFETCH(QString, shown);
        PeekState lost = state(Kind::lost, u"lost"_s, PeekType::link);
        lost.peek.title.clear();
        const QHash<QString, PeekState> states{
            {u"file"_s, state(Kind::loaded, u"file"_s, PeekType::file)},
            {u"image1"_s, state(Kind::loaded, u"image1"_s, PeekType::image, {9, 9})},
            {u"image2"_s, state(Kind::loaded, u"image2"_s, PeekType::image, {9, 9})},
            {u"page1"_s, state(Kind::loaded, u"page1"_s, PeekType::link)},
            {u"page2"_s, state(Kind::loaded, u"page2"_s, PeekType::video)},
            {u"rich1"_s, state(Kind::loaded, u"rich1"_s, PeekType::video, {9, 9})},
            {u"rich2"_s, state(Kind::loaded, u"rich2"_s, PeekType::link, {9, 9})},
            {u"unknown"_s, state(Kind::fallback, u"unknown"_s, PeekType::unknown)},
            {u"broken"_s, state(Kind::fallback, u"broken"_s, PeekType::image)},
            {u"loading"_s, {}},
            {u"lost"_s, lost},
            {u"slow"_s, state(Kind::described, u"slow"_s, PeekType::image)},
            {u"bare"_s, state(Kind::described, u"bare"_s, PeekType::link)},
        };
        QList<MessageAttachment> attachments;
        for (const QString& word : text.split(QRegularExpression(u"\\s"_s))) {
            if (states.contains(word))
                attachments.append({word});
        }
        const MessagePreviews previews = arrangePreviews(text, attachments, states, isLate);
        QStringList parts;
        if (!previews.replacesText)
            parts.append(u"text"_s);
        if (previews.hasRow)
            parts.append(u"row:"_s + previews.row.peek.link);
        for (const auto& tile : previews.pictures + previews.files)
            parts.append(tile.peek.link);
        if (previews.hasCard)
            parts.append(u"card:"_s + previews.card.peek.link);
        QCOMPARE(parts.join(u' '), shown);
    }

    void aSinglePictureKeepsItsShapeWithinLimits()
    {
        const auto tile = [](QSize picture, qreal widest) {
            return ShownAttachment{.pictureSize = picture}.tileSize(widest).toSize();
        };
        QCOMPARE(tile({1000, 500}, 600), QSize(510, 255));
        QCOMPARE(tile({1000, 500}, 300), QSize(300, 150));
        QCOMPARE(tile({500, 1000}, 600), QSize(200, 315));
        QCOMPARE(tile({32, 32}, 600), QSize(200, 200));
        QCOMPARE(tile({90'000, 1}, 600), QSize(510, 60));
        QCOMPARE(tile({300, 200}, 600), QSize(300, 200));
    }

    void filesShowTheirType()
    {
        const auto kindOf = [](const QString& name) {
            PeekState file = state(Kind::loaded, u"l"_s, PeekType::file);
            file.peek.fileName = name;
            return arrangePreviews({}, {{u"l"_s}}, {{u"l"_s, file}}, false).files[0].fileType;
        };
        QCOMPARE(kindOf(u"Raport #1 100%.pdf"_s), u"PDF");
        QCOMPARE(kindOf(u"README"_s), QString());
        QCOMPARE(kindOf(u"a.qwertz"_s), QString());
    }

private:
    static PeekState state(Kind kind, const QString& link, PeekType type, QSize picture = {})
    {
        return {kind, {.link = link, .host = u"h"_s, .type = type, .title = link}, picture};
    }
};

QTEST_GUILESS_MAIN(PreviewsTest)
#include "previews_test.moc"
