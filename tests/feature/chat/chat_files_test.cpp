#include "await.h"
#include "core/di/service_container.h"
#include "fakes/fake_clock.h"
#include "feature/chat/presentation/chat_files_cubit.h"

#include <QSignalSpy>
#include <QTest>

using namespace std::chrono_literals;

static const Interlocutor anna{.id = QStringLiteral("100")};

// Tests when a chat reports failed uploads and saved files.
class ChatFilesTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        m_database = await(LocalDatabase::open({}, {}));
        services().registerLazySingleton<Clock>([this](ServiceContainer&) { return m_clock; });
        services().registerLazySingleton<LocalDatabase>(
            [this](ServiceContainer&) { return m_database; });
        services().registerLazySingleton<TransferStates, TransferStates>();
        open();
    }
    void cleanup()
    {
        m_chat.reset();
        services().clear();
        await(m_database->close());
    }

    void aFailureIsReportedUntilTheUserCouldReadIt()
    {
        fail();
        QCOMPARE(newFailures(), 0); // another chat is open
        m_chat->setShown(true, false);
        QCOMPARE(newFailures(), 1);
        m_clock->advance(1h); // the chat is behind another window
        m_chat->setShown(true, true);
        QCOMPARE(newFailures(), 1);
        m_clock->advance(2s);
        m_chat->setShown(true, false);
        m_clock->advance(1h);
        m_chat->setShown(false, false);
        open();
        m_chat->setShown(true, true);
        QCOMPARE(newFailures(), 1);
        m_clock->advance(3s);
        m_chat->setShown(false, false);
        m_chat->setShown(true, true);
        QCOMPARE(newFailures(), 0);
        fail();
        QCOMPARE(newFailures(), 1);
    }

    void aFailureIsReportedOnceWhileOtherUploadsFinish()
    {
        m_chat->setShown(true, true);
        fail();
        for (const int uploads : {1, 0}) {
            change([=](TransferState& state) { state.uploads = uploads; });
            QCOMPARE(m_chat->state(), uploads > 0);
        }
        QCOMPARE(newFailures(), 1);
    }

    void savedFilesAreNotReportedLater()
    {
        QSignalSpy saved(m_chat.get(), &ChatFilesCubit::fileSaved);
        const auto save = [](TransferState& state) { state.hasSavedFile = true; };
        change(save);
        m_chat->setShown(true, true);
        QCOMPARE(saved.size(), 0);
        change(save);
        change(save);
        QCOMPARE(saved.size(), 2);
    }

private:
    void open()
    {
        m_chat = std::make_unique<ChatFilesCubit>();
        m_chat->setInterlocutor(anna);
        m_failures = std::make_unique<QSignalSpy>(m_chat.get(), &ChatFilesCubit::uploadFailed);
    }

    static void change(const std::function<void(TransferState&)>& edit)
    {
        services().resolve<TransferStates>()->change(anna, edit);
    }
    static void fail()
    {
        change([](TransferState& state) { state.hasFailedUpload = true; });
    }

    // The number of failures reported since the last call.
    qsizetype newFailures() const
    {
        const qsizetype count = m_failures->size();
        m_failures->clear();
        return count;
    }

    std::shared_ptr<LocalDatabase> m_database;
    const std::shared_ptr<FakeClock> m_clock = std::make_shared<FakeClock>();
    std::unique_ptr<ChatFilesCubit> m_chat;
    std::unique_ptr<QSignalSpy> m_failures;
};

QTEST_MAIN(ChatFilesTest)
#include "chat_files_test.moc"
