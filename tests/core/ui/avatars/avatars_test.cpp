#include "core/di/service_container.h"
#include "core/ui/avatars/avatar_names.h"
#include "fakes/numbers_as_names.h"
#include "fakes/user_pictures.h"
#include "view_under_test.h"

#include <QBuffer>
#include <QTemporaryDir>

using namespace Qt::StringLiterals;

static QByteArray png(QColor color, QSize size = {50, 50})
{
    QImage image(size, QImage::Format_RGB32);
    image.fill(color);
    QByteArray bytes;
    QBuffer buffer(&bytes);
    image.save(&buffer, "PNG");
    return bytes;
}

// Replies with the entry of `pictures` for the URL's path, or with status 404.
class FakeTransport : public HttpTransport {
public:
    Task<std::optional<HttpReply>> send(HttpRequest request) override
    {
        const QByteArray body = pictures.value(request.url.path());
        co_return HttpReply{.status = body.isEmpty() ? 404 : 200, .body = body};
    }

    QHash<QString, QByteArray> pictures;
};

class FakeProfiles : public NumbersAsNames {
public:
    Subscription followAvatar(const Interlocutor& /*interlocutor*/,
        std::function<void(const AvatarRecord&)> listener) override
    {
        return avatars.subscribe(std::move(listener));
    }

    Subscription followPresence(
        const QString& /*userId*/, std::function<void(PresenceStatus)> listener) override
    {
        return presence.subscribe(std::move(listener));
    }

    StreamPublisher<AvatarRecord> avatars;
    StreamPublisher<PresenceStatus> presence;
};

class AvatarsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        services().registerLazySingleton<InterlocutorProfiles>(
            [this](ServiceContainer&) { return m_profiles; });
        services().registerLazySingleton<Pictures>(
            [this](ServiceContainer&) { return userPictures(m_transport, m_folder.path()); });
    }

    void cleanupTestCase() { services().clear(); }

    void aNameGivesALetterAndAColour_data()
    {
        QTest::addColumn<QString>("name");
        QTest::addColumn<QString>("letter");
        QTest::addColumn<int>("hue");
        QTest::newRow("empty") << QString() << QString() << 0;
        QTest::newRow("as written") << u"a"_s << u"a"_s << 97;
        // (((97 * 32 + 110) * 32 + 110) * 32 + 97) % 360
        QTest::newRow("longer") << u"anna"_s << u"a"_s << 33;
        QTest::newRow("surrogates") << u"😀 Ola"_s << u"😀"_s << AvatarNames::hue(u"😀 Ola"_s);
        QTest::newRow("family") << u"👩‍👧 Ola"_s << u"👩‍👧"_s
                                << AvatarNames::hue(u"👩‍👧 Ola"_s);
        QTest::newRow("flag") << u"🇵🇱 Ola"_s << u"🇵🇱"_s << AvatarNames::hue(u"🇵🇱 Ola"_s);
        QTest::newRow("combined") << u"e\u0301wa"_s << u"e\u0301"_s
                                  << AvatarNames::hue(u"e\u0301wa"_s);
    }

    void aNameGivesALetterAndAColour()
    {
        QFETCH(QString, name);
        QFETCH(QString, letter);
        QFETCH(int, hue);
        QCOMPARE(AvatarNames::initial(name), letter);
        QCOMPARE(AvatarNames::hue(name), hue);
    }

    void anAvatarIsKeptUpToDate()
    {
        m_transport->pictures = {{u"/small"_s, png(Qt::green, {50, 20})}};
        ViewUnderTest view(
            QUrl(u"qrc:/qt/qml/Orvo/Ui/UserAvatar.qml"_s), {{u"interlocutorId"_s, u"Ola"_s}});
        QVERIFY(view.isShown());
        QVERIFY(view.find(u"O"_s));

        m_profiles->avatars.publish(
            {.urls = InterlocutorAvatarUrls{u"http://avatars/small"_s, {}, {}}, .version = 3});
        QVERIFY(view.find(u"O"_s)); // the picture's data is still unknown
        m_profiles->avatars.publish({.pictureData = QString()});
        QTRY_COMPARE(middle(view), QColor(Qt::green));

        m_profiles->avatars.publish(
            {.urls = InterlocutorAvatarUrls{u"http://avatars/gone"_s, {}, {}}});
        QTRY_VERIFY(view.find(u"O"_s));
    }

private:
    static QColor middle(const ViewUnderTest& view)
    {
        return view.root()->window()->grabWindow().pixelColor(22, 22);
    }

    QTemporaryDir m_folder;
    std::shared_ptr<FakeTransport> m_transport = std::make_shared<FakeTransport>();
    std::shared_ptr<FakeProfiles> m_profiles = std::make_shared<FakeProfiles>();
};

QTEST_MAIN(AvatarsTest)
#include "avatars_test.moc"
