#include "core/di/service_container.h"
#include "core/messaging/qv_client.h"
#include "core/platform/files/known_folders.h"
#include "feature/attachments/domain/attachment_downloads.h"
#include "feature/attachments/domain/attachment_uploads.h"
#include "load.h"
#include "local_backend.h"

#include <QStorageInfo>
#include <QTextStream>

using namespace Qt::StringLiterals;

// Uploads and downloads 2 GB. Measures the memory, and how long events of the window have to wait.

static constexpr qint64 size = 2'000'000'000;
static const Interlocutor jan{u"67890"_s, InterlocutorType::user};

static void measure(const QString& name, const std::function<void()>& transfer)
{
    const qint64 before = peakMemory();
    const WindowWait window;
    QElapsedTimer time;
    time.start();
    transfer();
    QTextStream(stdout) << name << ": " << peakMemory() - before
                        << " MB of memory, longest wait of the window " << window.longest()
                        << " ms, " << size / 1'000 / std::max(time.elapsed(), 1LL) << " MB/s"
                        << Qt::endl;
}

// Returns the link that is sent to Jan.
static QString upload(const QString& path)
{
    QString link;
    const Subscription texts
        = services().resolve<QVClient>()->sentPackets.subscribe([&](const ClientPacket& packet) {
              if (const auto* text = std::get_if<CliTextGenericPacket>(&packet))
                  link = text->text;
          });
    std::ignore = services().resolve<AttachmentUploadService>()->uploadAndSendAttachment(
        {u"large.bin"_s, path}, jan);
    std::ignore = QTest::qWaitFor([&] { return !link.isEmpty(); }, 600'000);
    return link;
}

static void download(const QString& link)
{
    const auto downloads = services().resolve<AttachmentDownloads>();
    downloads->save({.link = link,
                        .fileName = u"large.bin"_s,
                        .directDownloadLink = QString(link).replace(u"/files/"_s, u"/direct/"_s)},
        jan);
    std::ignore = QTest::qWaitFor([&] { return !downloads->isRunning(link); }, 600'000);
    const QFileInfo saved(services().resolve<KnownFolders>()->downloads + u"/large.bin"_s);
    if (saved.size() != size)
        qFatal("Not all of it came");
}

int main()
{
    if (QStorageInfo(u"/dev/shm"_s).bytesAvailable() > 3 * size)
        qputenv("TMPDIR", "/dev/shm"); // avoids writing to the disk
    const LocalBackend backend;
    qputenv("ORVO_TEST_BACKEND", backend.address().toLocal8Bit());
    qputenv("ORVO_TEST_CA", backend.certificateFile().toLocal8Bit());
    qputenv("LANG", "en_GB.UTF-8");
    ProgramUnderTest program;
    program.run({}, [](ProgramUnderTest& running) {
        signIn(running);
        running.shows(u"Your menu"_s);
        QTest::qWait(1000);
        QFile source(running.home.filePath(u"large.bin"_s));
        if (!source.open(QFile::WriteOnly) || !source.resize(size))
            qFatal("There is no file to send");
        QString link;
        measure(u"2 GB up"_s, [&] { link = upload(source.fileName()); });
        measure(u"2 GB down"_s, [&] { download(link); });
    });
}
