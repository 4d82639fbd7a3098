#include "fakes/fake_qv_client.h"
#include "fakes/sound_server.h"
#include "feature/push_notifications/domain/message_sound_handlers.h"

using namespace Qt::StringLiterals;

namespace {

const Interlocutor jan{u"67890"_s, InterlocutorType::user};

struct ChatOnScreen : OpenInterlocutorHolder {
    void set(const std::optional<Interlocutor>& chat) const { m_chat.set(chat); }
};

} // namespace

class MessageSoundsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void theSoundStopsOnceTheLatestTextIsSeen()
    {
        const QTemporaryDir folder;
        const SoundServer server(folder);
        QVERIFY(server.isRunning());
        const auto client = std::make_shared<FakeQVClient>();
        const auto tracker = std::make_shared<MessageAckTracker>(
            client, std::make_shared<Acknowledgements>(client));
        const auto open = std::make_shared<ChatOnScreen>();
        const auto sounds = std::make_shared<SoundPlayer>();
        const Subscription handler = MessageSoundHandler{tracker, open, sounds}();
        const auto write = [&] {
            client->receive(QVServerTextMessage{.sender = {SignInIdentityType::numerical, jan.id}});
        };
        // The sound lasts one second.
        const auto isStopped = [&](const std::function<void()>& see) {
            return SoundServer::secondsHeard([&] {
                sounds->playMessageSound();
                see();
            }) < 0.3;
        };

        write();
        QVERIFY(!isStopped([] { }));
        QVERIFY(isStopped([&] { open->set(jan); }));

        // The sound of another sender's text isn't stopped.
        QVERIFY(!isStopped([] { }));
        QVERIFY(isStopped(write));
    }
};

QTEST_GUILESS_MAIN(MessageSoundsTest)
#include "message_sounds_test.moc"
