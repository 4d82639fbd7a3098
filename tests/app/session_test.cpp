#include "app/router/open_interlocutor.h"

#include <QTest>

using namespace Qt::StringLiterals;
using Open = std::optional<Interlocutor>;

// Tests which conversation counts as open.
class SessionTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void findsTheOpenConversation_data()
    {
        QTest::addColumn<QString>("location");
        QTest::addColumn<Open>("chat");
        QTest::addColumn<Open>("chatOrProfile");

        const Open before = Interlocutor{u"3"_s, InterlocutorType::user};
        const Open group = Interlocutor{u"5"_s, InterlocutorType::conference};
        const auto row = [](const char* name, const QString& location, const Open& chat,
                             const Open& chatOrProfile) {
            QTest::newRow(name) << location << chat << chatOrProfile;
        };
        row("list", u"/conversations"_s, {}, {});
        row("chat", u"/conversations/chat/5/2"_s, group, group);
        row("call", u"/conversations/chat/5/2/video-conference"_s, {}, before);
        row("members", u"/conversations/chat/5/2/chat-members-dialog"_s, {}, before);
        row("picture", u"/conversations/chat/5/2/image-preview"_s, {}, group);
        row("profile", u"/conversations/user-profile/3/1"_s, {}, before);
        row("no such type", u"/conversations/chat/5/3"_s, {}, {});
        row("no type", u"/conversations/chat/5"_s, {}, {});
    }

    void findsTheOpenConversation()
    {
        QFETCH(QString, location);
        QFETCH(Open, chat);
        QFETCH(Open, chatOrProfile);
        const auto router = std::make_shared<RouterLocationHolder>();
        const auto open = std::make_shared<RoutedInterlocutor>();
        const auto lifecycle
            = std::make_shared<AppLifecycleHolder>(std::make_shared<DesktopWindowService>());
        const auto files = std::make_shared<FilePickerService>();
        const Subscription tracking
            = TrackOpenInterlocutorUseCase{router, lifecycle, files, open}();
        lifecycle->follow(Qt::ApplicationActive);

        router->moveTo(u"/conversations/chat/3/1"_s);
        router->moveTo(location);
        QCOMPARE(open->chat.value(), chat);
        QCOMPARE(open->chatOrProfile.value(), chatOrProfile);
        {
            const auto file = files->pickFile({}); // its dialog covers the window
            QCOMPARE(open->chat.value(), Open());
            QTRY_VERIFY(files->needsOwnDialog.value());
            files->answerOwnDialog({});
        }
        QCOMPARE(open->chat.value(), chat);
        lifecycle->follow(Qt::ApplicationInactive);
        QCOMPARE(open->chat.value(), Open());
        QCOMPARE(open->chatOrProfile.value(), chatOrProfile);
    }
};

QTEST_MAIN(SessionTest)
#include "session_test.moc"
