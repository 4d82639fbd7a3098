#include "await.h"
#include "core/api/file_transfers.h"
#include "core/api/public_transport.h"
#include "core/async/race.h"
#include "core/messaging/qv_client.h"
#include "core/platform/files/known_folders.h"
#include "fakes/backend_session.h"
#include "fakes/fake_clock.h"
#include "fakes/opened_pages.h"
#include "fakes/user_pictures.h"
#include "feature/attachments/domain/attachment_downloads.h"
#include "feature/attachments/domain/attachment_uploads.h"
#include "feature/attachments/domain/file_names.h"
#include "feature/attachments/domain/transfer_states.h"
#include "feature/attachments/infrastructure/drive_downloads.h"
#include "feature/attachments/infrastructure/drive_uploads.h"
#include "feature/conversations/domain/pending_texts.h"
#include "full_disk.h"
#include "local_backend.h"

#include <QBuffer>
#include <QDir>
#include <QImage>
#include <QRandomGenerator>
#include <QSemaphore>
#include <QTest>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

void registerAttachments(FeatureRegistration& feature);

static const Interlocutor jan{u"67890"_s, InterlocutorType::user};

struct SentTexts : PendingTexts {
    void sendTextMessage(const Interlocutor& interlocutor, const QString& text) override
    {
        QCOMPARE(interlocutor, jan);
        texts.append(text);
    }
    std::vector<PendingText> pendingMessagesOf(const Interlocutor&) const override { return {}; }

    QStringList texts;
};

// A file that another program changes while it is being read.
class ChangingFile : public QFile {
public:
    ChangingFile(const QString& name, std::function<void(QFile&)> change)
        : QFile(name)
        , m_change(std::move(change))
    {
    }

protected:
    qint64 readData(char* data, qint64 size) override
    {
        if (pos() > 1'000'000 && m_change) {
            QFile sameFile(fileName());
            if (sameFile.open(QFile::ReadWrite))
                std::exchange(m_change, nullptr)(sameFile);
        }
        return QFile::readData(data, size);
    }

private:
    std::function<void(QFile&)> m_change;
};

// Uploads to the local back end's drive, and downloads from it.
class TransfersTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        qputenv("ORVO_TEST_CA", m_backend.certificateFile().toUtf8());
        QVERIFY(QDir(m_folder.path()).mkdir(u"Downloads"_s));
        registerSession(m_container, m_users, m_backend.address(),
            {{u"attachmentApiClientBaseUrl"_s, u"drive"_s},
                {u"peeks_api_external_key"_s, u"peeks"_s}},
            [this](FeatureRegistration& feature) {
                feature.program.registerLazySingleton<KnownFolders>([this](ServiceContainer&) {
                    return std::make_shared<KnownFolders>(KnownFolders{.downloads = downloads()});
                });
                feature.program.registerLazySingleton<ExternalUrlOpener>(
                    [this](ServiceContainer&) { return m_pages; });
                feature.program.registerLazySingleton<PendingTexts>(
                    [this](ServiceContainer&) { return m_sent; });
                feature.program.registerLazySingleton<UserCache>(
                    [this](ServiceContainer&) { return userCache(m_folder.path()); });
                registerAttachments(feature);
            });
    }

    void init()
    {
        const SignInCredentials anna{{SignInIdentityType::numerical, u"12345"_s}, u"orvo"_s};
        QVERIFY(await(m_container.resolve<QVClient>()->signIn(anna, {})));
        m_sent->texts.clear();
        for (const QString& file : saved())
            QVERIFY(QFile::remove(downloads() + u'/' + file));
    }

    void cleanup() { await(m_container.resolve<QVClient>()->signOut()); }

    void names_data()
    {
        QTest::addColumn<QString>("given");
        QTest::addColumn<QString>("first");
        QTest::addColumn<QString>("second");
        const auto row = [](const QString& given, const QString& first, const QString& second) {
            QTest::newRow(qPrintable(given.first(std::min<qsizetype>(given.size(), 20))))
                << given << first << second;
        };
        row(u"Raport #1 100%.pdf"_s, u"Raport #1 100%.pdf"_s, u"Raport #1 100% (1).pdf"_s);
        row(u"archive.tar.gz"_s, u"archive.tar.gz"_s, u"archive (1).tar.gz"_s);
        row(u"README"_s, u"README"_s, u"README (1)"_s);
        row(u"../../.bashrc"_s, u".bashrc"_s, u".bashrc (1)"_s);
        row(u"C:\\docs\\a\tb\n.txt"_s, u"ab.txt"_s, u"ab (1).txt"_s);
        row(u"faktura\u202efdp.exe"_s, u"fakturafdp.exe"_s, u"fakturafdp (1).exe"_s);
        row(u"folder/.."_s, u"file"_s, u"file (1)"_s);
        row({}, u"file"_s, u"file (1)"_s);
        row(QString(200, u'ż') + u".pdf"_s, QString(125, u'ż') + u".pdf"_s,
            QString(123, u'ż') + u" (1).pdf"_s);
        row(u"😀"_s.repeated(100), u"😀"_s.repeated(63), u"😀"_s.repeated(62) + u" (1)"_s);
    }

    void names()
    {
        QFETCH(QString, given);
        QTEST(numberedFileName(safeFileName(given), 0), "first");
        QTEST(numberedFileName(safeFileName(given), 1), "second");
    }

    void aFileIsUploadedAndSavedTwice()
    {
        const QByteArray content = QByteArray("0123456789").repeated(300'000);
        const QString name = u"Raport #1 100%.pdf"_s;
        upload({name, stored(name, content)});
        QCOMPARE(transfers(), TransferState{.uploads = 1});
        QTRY_COMPARE(transfers(), TransferState());
        QCOMPARE(m_sent->texts.size(), 1);

        Peek attachment = sentAttachment(name);
        QCOMPARE(save(attachment), AttachmentDownloadStatus::success);
        attachment.directDownloadLink.insert(attachment.directDownloadLink.lastIndexOf(u'/'), u'0');
        QCOMPARE(save(attachment), AttachmentDownloadStatus::success); // after its URL has changed
        QCOMPARE(saved(), (QStringList{u"Raport #1 100% (1).pdf"_s, name}));
        QCOMPARE(contentOf(downloads() + u"/Raport #1 100% (1).pdf"_s), content);
        QVERIFY(QFileInfo(downloads() + u'/' + name).permissions() & QFile::ReadGroup);
    }

    void opaquePicturesAreSentAsJpeg()
    {
        QRandomGenerator random(1);
        QImage photo(300, 300, QImage::Format_ARGB32);
        for (int i = 0; i < 90'000; ++i)
            photo.setPixel(i % 300, i / 300, random.generate() | 0xff000000);
        upload({u"my.photo.png"_s, png(photo)});
        QTRY_COMPARE(transfers(), TransferState());
        QVERIFY(m_sent->texts.value(0).endsWith(u"/my.photo.jpg"));

        photo.setPixelColor(3, 3, Qt::transparent);
        upload({u"cut out.png"_s, png(photo)});
        QTRY_COMPARE(m_sent->texts.size(), 2);
        QVERIFY(m_sent->texts[1].endsWith(u"/cut%20out.png"));
        upload({u"broken.jpg"_s, QByteArray("not a picture")});
        QTRY_COMPARE(m_sent->texts.size(), 3);
    }

    void linksAreSentInTheOrderOfTheirFiles()
    {
        const auto sentNames = [this] {
            QStringList names;
            for (const QString& link : m_sent->texts)
                names.append(link.section(u'/', -1));
            return names;
        };
        m_backend.control("requests", {{u"path"_s, u"OUTBOX/1"_s}, {u"delay"_s, 700}});
        m_backend.control("requests", {{u"path"_s, u"OUTBOX/2"_s}, {u"status"_s, 500}});
        for (const QString& name : {u"1"_s, u"2"_s, u"3"_s, u"4"_s})
            upload({name, QByteArray(10, 'a')});
        QTRY_COMPARE(transfers(), TransferState{.hasFailedUpload = true});
        QCOMPARE(sentNames(), (QStringList{u"1"_s, u"3"_s, u"4"_s}));

        // An upload that hangs delays the links of later files by at most 30 seconds.
        const auto clock = std::make_shared<FakeClock>();
        const auto uploads = std::make_shared<DriveUploads>(
            apiHttpClient(m_container, u"attachmentApiClientBaseUrl"_s, ApiHeader::authorization),
            m_sent, m_container.resolve<TransferStates>(), clock,
            m_container.resolve<SessionTransfers>());
        m_sent->texts.clear();
        m_backend.control("requests", {{u"path"_s, u"OUTBOX/5"_s}, {u"delay"_s, 4000}});
        for (const QString& name : {u"5"_s, u"6"_s, u"7"_s})
            std::ignore = uploads->uploadAndSendAttachment({name, QByteArray(10, 'a')}, jan);
        QTest::qWait(500);
        QVERIFY(m_sent->texts.isEmpty());
        QTRY_COMPARE((clock->advance(30s), sentNames()), (QStringList{u"6"_s, u"7"_s}));
        QTRY_COMPARE(sentNames(), (QStringList{u"6"_s, u"7"_s, u"5"_s}));
    }

    void failedUploadsAreReportedAndCanBeRepeated()
    {
        const PlatformAbstractFile file{u"a.bin"_s, stored(u"a.bin"_s, QByteArray(3'000'000, 'a'))};
        const TransferState failed{.hasFailedUpload = true};
        for (const QJsonObject& trouble : {QJsonObject{{u"stopAfter"_s, 1'500'000}},
                 QJsonObject{{u"status"_s, 500}}, QJsonObject{{u"cut"_s, true}}}) {
            QJsonObject command = trouble;
            command[u"path"_s] = u"OUTBOX/a.bin"_s;
            m_backend.control("requests", command);
            upload(file);
            QTRY_COMPARE(transfers(), failed);
            m_container.resolve<TransferStates>()->change(
                jan, [](TransferState& state) { state.hasFailedUpload = false; });
        }
        upload({u"gone"_s, u"/nowhere/gone"_s});
        QTRY_COMPARE(transfers(), failed);
        QVERIFY(m_sent->texts.isEmpty());
        upload(file);
        QTRY_COMPARE(m_sent->texts.size(), 1);
    }

    void aFileThatChangesDuringItsUploadFails()
    {
        const QByteArray content(3'000'000, 'a');
        const auto isSent = [&](const std::function<void(QFile&)>& change) {
            const QString file = stored(u"changing"_s, content);
            QTest::qWait(20); // so that the modification time differs
            const QByteArray token
                = m_container.resolve<QVClient>()->accessToken.value().value().toLatin1();
            const auto reply = await(uploadFile(
                {.method = "PUT",
                    .url = u"http://%1/drive/me/sfpfile/OUTBOX/changing"_s.arg(m_backend.address()),
                    .headers = {{"Authorization", "IMToken " + token}}},
                [&] {
                    auto opened = std::make_unique<ChangingFile>(file, change);
                    return opened->open(QFile::ReadOnly) ? std::move(opened) : nullptr;
                },
                {}));
            return reply && reply->status == 200;
        };
        QVERIFY(isSent([&](QFile& log) {
            log.seek(content.size());
            log.write("more");
        }));
        QVERIFY(isSent([](QFile& touched) {
            touched.setFileTime(QDateTime::currentDateTime(), QFile::FileModificationTime);
        }));
        QVERIFY(!isSent([](QFile& cut) { cut.resize(2'000'000); }));
        QVERIFY(!isSent([](QFile& overwritten) { overwritten.write("b"); }));
        QVERIFY(!isSent([](QFile& longer) { longer.write(QByteArray(4'000'000, 'b')); }));
    }

    void incompleteDownloadsLeaveNoFile()
    {
        upload({u"halved.bin"_s, QByteArray(3'000'000, 'a')});
        QTRY_COMPARE(m_sent->texts.size(), 1);
        // Qt repeats a request up to three times if the connection ends before the reply begins.
        for (int attempt = 0; attempt < 4; ++attempt)
            m_backend.control("requests", {{u"path"_s, u"halved.bin"_s}, {u"cut"_s, true}});
        QCOMPARE(save(sentAttachment(u"halved.bin"_s)), AttachmentDownloadStatus::failed);

        upload({u"large.bin"_s, QByteArray(3'000'000, 'a')});
        QTRY_COMPARE(m_sent->texts.size(), 2);
        const Peek attachment = sentAttachment(u"large.bin"_s);
        {
            const FullDisk disk(1'000'000);
            QCOMPARE(save(attachment), AttachmentDownloadStatus::failed);
        }
        QCOMPARE(transfers(), TransferState{.hasFailedDownload = true});
        QVERIFY(saved().isEmpty());

        Peek elsewhere = attachment;
        elsewhere.link = u"https://nowhere.test/a"_s;
        elsewhere.directDownloadLink = u"file:///etc/passwd"_s;
        QCOMPARE(save(elsewhere), AttachmentDownloadStatus::failed);
        elsewhere.directDownloadLink.clear();
        m_container.resolve<AttachmentDownloads>()->save(elsewhere, jan);
        QCOMPARE(m_pages->opened, QList{QUrl(elsewhere.link)});
        QVERIFY(saved().isEmpty());

        QVERIFY(!transfers().isFolderClosed);
        QVERIFY(QDir(downloads()).removeRecursively());
        QFile fileInsteadOfFolder(downloads());
        QVERIFY(fileInsteadOfFolder.open(QFile::WriteOnly));
        QCOMPARE(save(attachment), AttachmentDownloadStatus::failed);
        QVERIFY(fileInsteadOfFolder.remove());
        QVERIFY(transfers().isFolderClosed);
    }

    void filesInsideTheCompanyNetworkAreNotSaved()
    {
        upload({u"inside.bin"_s, QByteArray(10, 'a')});
        QTRY_COMPARE(m_sent->texts.size(), 1);
        const auto guard = [](std::shared_ptr<HttpTransport> transport) {
            return std::make_shared<PublicTransport>(std::move(transport), QStringList());
        };
        const auto guarded = std::make_shared<DriveDownloads>(guard,
            m_container.build<GetPeekUseCase>(), m_container.resolve<KnownFolders>(), m_pages,
            m_container.resolve<TransferStates>(), m_container.resolve<SessionTransfers>());
        QCOMPARE(save(sentAttachment(u"inside.bin"_s), guarded), AttachmentDownloadStatus::failed);
        QCOMPARE(save(sentAttachment(u"inside.bin"_s)), AttachmentDownloadStatus::success);
    }

    void filesThatHangDoNotBlockOtherUploads()
    {
        QSemaphore answer;
        const auto hang = [&] {
            answer.acquire();
            return std::unique_ptr<QIODevice>();
        };
        std::vector<Task<std::optional<HttpReply>>> hanging;
        for (int i = 0; i < 20; ++i)
            hanging.push_back(uploadFile({.method = "PUT"}, hang, {}));
        upload({u"a.bin"_s, QByteArray()});
        QTRY_COMPARE(m_sent->texts.size(), 1);
        answer.release(20);
        for (auto& task : hanging)
            QVERIFY(!await(std::move(task)));
    }

    void transfersStopAtTheSignOut()
    {
        upload({u"late.bin"_s, QByteArray(3'000'000, 'a')});
        QTRY_COMPARE(m_sent->texts.size(), 1);
        m_backend.control("requests", {{u"path"_s, u"late.bin"_s}, {u"delay"_s, 100'000}});
        m_container.resolve<AttachmentDownloads>()->save(sentAttachment(u"late.bin"_s), jan);
        m_backend.control("requests", {{u"path"_s, u"b.bin"_s}, {u"delay"_s, 100'000}});
        upload({u"b.bin"_s, QByteArray(10, 'b')});
        const std::weak_ptr downloads = m_container.resolve<AttachmentDownloads>();
        const std::weak_ptr uploads = m_container.resolve<AttachmentUploadService>();
        QTest::qWait(200);
        cleanup();
        QTRY_VERIFY(downloads.expired() && uploads.expired());
        QVERIFY(saved().isEmpty());
        QCOMPARE(m_sent->texts.size(), 1);
        init();
    }

private:
    QString downloads() const { return m_folder.filePath(u"Downloads"_s); }

    // Returns the names of the downloaded files, including hidden ones.
    QStringList saved() const
    {
        return QDir(downloads()).entryList(QDir::Files | QDir::Hidden, QDir::Name);
    }

    QString stored(const QString& name, const QByteArray& content) const
    {
        QFile file(m_folder.filePath(name));
        if (!file.open(QFile::WriteOnly) || file.write(content) != content.size())
            qFatal("The test can't write its file");
        return file.fileName();
    }

    static QByteArray contentOf(const QString& path)
    {
        QFile file(path);
        return file.open(QFile::ReadOnly) ? file.readAll() : QByteArray();
    }

    static QByteArray png(const QImage& picture)
    {
        QByteArray bytes;
        QBuffer buffer(&bytes);
        picture.save(&buffer, "png");
        return bytes;
    }

    void upload(const PlatformAbstractFile& file)
    {
        std::ignore
            = m_container.resolve<AttachmentUploadService>()->uploadAndSendAttachment(file, jan);
    }

    TransferState transfers() { return m_container.resolve<TransferStates>()->of(jan).value(); }

    // The attachment whose link was sent last.
    Peek sentAttachment(const QString& name) const
    {
        const QString link = m_sent->texts.last();
        return {.link = link,
            .type = PeekType::file,
            .fileName = name,
            .directDownloadLink = QString(link).replace(u"/files/"_s, u"/direct/"_s)};
    }

    AttachmentDownloadStatus save(const Peek& attachment)
    {
        return save(attachment, m_container.resolve<AttachmentDownloads>());
    }

    static AttachmentDownloadStatus save(
        const Peek& attachment, const std::shared_ptr<AttachmentDownloads>& downloads)
    {
        const Promise<AttachmentDownloadStatus> end;
        const Subscription events
            = downloads->events.subscribe([&](const DownloadStatusEvent& event) {
                  if (event.status != AttachmentDownloadStatus::running)
                      end.completeOnce(event.status);
              });
        downloads->save(attachment, jan);
        [&] { QTRY_VERIFY(end.isCompleted()); }();
        return end.await_resume();
    }

    LocalBackend m_backend;
    QTemporaryDir m_folder;
    UserRegistrations m_users;
    ServiceContainer m_container;
    std::shared_ptr<SentTexts> m_sent = std::make_shared<SentTexts>();
    std::shared_ptr<OpenedPages> m_pages = std::make_shared<OpenedPages>();
};

QTEST_GUILESS_MAIN(TransfersTest)
#include "transfers_test.moc"
