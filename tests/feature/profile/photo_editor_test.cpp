#include "core/di/service_container.h"
#include "core/ui/avatars/interlocutor_profiles.h"
#include "fakes/fake_clock.h"
#include "fakes/fake_http_transport.h"
#include "fakes/private_bus.h"
#include "feature/profile/presentation/photos/photo_edit_cubit.h"
#include "view_under_test.h"

#include <QBuffer>
#include <QSignalSpy>
#include <QUrlQuery>

using namespace Qt::StringLiterals;

static QByteArray jpeg(QSize size)
{
    QImage image(size, QImage::Format_RGB32);
    image.fill(Qt::red);
    QByteArray bytes;
    QBuffer buffer(&bytes);
    image.save(&buffer, "JPEG");
    return bytes;
}

class PhotoEditorTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        const auto clock = std::make_shared<FakeClock>();
        services().registerLazySingleton<Clock>([=](auto&) { return clock; });
        services().registerLazySingleton<FilePickerService>([this](auto&) { return m_files; });
        services().registerLazySingleton<SignedInUser>(
            [](auto&) { return std::make_shared<SignedInUser>(12345); });
        services().registerLazySingleton<AvatarRepository>(
            [this](auto&) { return std::make_shared<AvatarRepository>(m_service); });
        services().registerLazySingleton<OrganizationLogoUrlHolder>(
            [this](auto&) { return m_logo; });
    }
    void cleanupTestCase() { services().clear(); }

    void init()
    {
        m_http->requests.clear();
        m_http->reply = {200, {}, {}};
    }

    void aFileIsChosenAndOpened()
    {
        PhotoEditCubit cubit;
        QSignalSpy opened(&cubit, &PhotoEditCubit::cropRequested);
        QSignalSpy failed(&cubit, &PhotoEditCubit::photoOpenFailed);
        const auto choose = [&](const QByteArray& content) {
            QFile file(m_folder.filePath(u"x.jpg"_s));
            QVERIFY(file.open(QFile::WriteOnly) && file.write(content) >= 0);
            file.close();
            cubit.choosePhoto({}, {});
            cubit.choosePhoto({}, {}); // ignored while the first one is pending
            QTRY_VERIFY(m_files->needsOwnDialog.value());
            m_files->answerOwnDialog(file.fileName());
            QTRY_COMPARE(cubit.state(), int(DialogActionStatus::None));
        };
        choose("a text");
        QCOMPARE(failed.size(), 1);
        choose(jpeg({300, 200}));
        QCOMPARE(opened.size(), 1);
        QCOMPARE(opened[0][0].value<QVariant>().value<PickedImage>().size, QSize(300, 200));
        QCOMPARE(failed.size(), 1);
    }

    void theCroppedPictureIsUploaded()
    {
        const PickedImage picture{.bytes = jpeg({3000, 2000}), .size = {3000, 2000}};
        ViewUnderTest dialog(QUrl(u"qrc:/qt/qml/Orvo/Profile/PhotoEditorDialog.qml"_s),
            {{u"picture"_s, QVariant::fromValue(picture)}, {u"isLogo"_s, false}});
        QVERIFY(dialog.isShown());
        QSignalSpy closed(
            navigatorOf(qmlEngine(dialog.root())), SIGNAL(closeRequested(QQuickItem*)));
        const auto back = std::make_shared<Promise<std::optional<QString>>>();
        static_cast<FakeApiAuthorization&>(*m_service.authorization).pending = back;
        dialog.click(u"Choose"_s);
        QTRY_VERIFY(dialog.find(u"Something went wrong, try again."_s));
        PhotoEditCubit menu;
        QSignalSpy failed(&menu, &PhotoEditCubit::photoDeleteFailed);
        menu.deletePhoto();
        QCOMPARE(failed.size(), 1);
        back->completeOnce(u"token"_s);
        QVERIFY(m_http->requests.empty());

        m_http->reply = {500, {}, {}};
        dialog.click(u"Choose"_s);
        QTRY_COMPARE(m_http->requests.size(), 1u);
        QTRY_VERIFY(dialog.find(u"Something went wrong, try again."_s));
        QCOMPARE(closed.size(), 0);

        m_http->reply = {200, {}, {}};
        dialog.click(u"Choose"_s);
        QTRY_COMPARE(closed.size(), 1);
        QCOMPARE(m_http->requests.size(), 2u);
        const HttpRequest& request = m_http->requests[1];
        QCOMPARE(request.method, "POST");
        QCOMPARE(request.url.path(), u"/avatars/user,12345"_s);
        const QString photo = QUrlQuery(QString::fromLatin1(request.body))
                                  .queryItemValue(u"photo"_s, QUrl::FullyDecoded);
        QCOMPARE(
            QImage::fromData(QByteArray::fromBase64(photo.toLatin1())).size(), QSize(400, 400));
    }

    void theLogoIsUpdatedAtOnce()
    {
        PhotoEditCubit cubit;
        cubit.setProperty("isLogo", true);
        QSignalSpy saved(&cubit, &PhotoEditCubit::photoSaved);
        QSignalSpy failed(&cubit, &PhotoEditCubit::photoDeleteFailed);
        m_logo->setLogoOrganizationId(7);
        const QUrl old = m_logo->logoUrl.value();
        ImageCropController crop;
        crop.setPicture({.bytes = jpeg({250, 250}), .size = {250, 250}});
        static_cast<FakeClock&>(*services().resolve<Clock>()).advance(std::chrono::seconds(1));
        cubit.savePhoto(&crop);
        cubit.savePhoto(&crop);
        QTRY_COMPARE(saved.size(), 1);
        QCOMPARE(m_http->requests.size(), 1u);
        QCOMPARE(m_http->requests[0].url.path(), u"/avatars/organization,7"_s);
        QVERIFY(m_logo->logoUrl.value() != old);

        m_http->reply = {403, {}, {}};
        cubit.deletePhoto();
        QTRY_COMPARE(failed.size(), 1);
        QVERIFY(!m_logo->logoUrl.value().isEmpty());
        m_http->reply = {200, {}, {}};
        cubit.deletePhoto();
        QTRY_VERIFY(m_logo->logoUrl.value().isEmpty());
        QCOMPARE(m_http->requests.back().method, "DELETE");
    }

private:
    PrivateBus m_bus;
    QTemporaryDir m_folder;
    const std::shared_ptr<FilePickerService> m_files = std::make_shared<FilePickerService>();
    const std::shared_ptr<FakeHttpTransport> m_http = std::make_shared<FakeHttpTransport>();
    const ApiHttpClient m_service = fakeApiHttpClient(m_http, ApiHeader::authorization, u"token"_s);
    const std::shared_ptr<OrganizationLogoUrlHolder> m_logo
        = std::make_shared<OrganizationLogoUrlHolder>(
            QUrl(u"https://avatars.test"_s), std::make_shared<SystemClock>());
};

QTEST_MAIN(PhotoEditorTest)
#include "photo_editor_test.moc"
