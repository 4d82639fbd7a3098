#include "core/di/registration_helper.h"
#include "core/ui/l10n/register_l10n.h"
#include "fakes/chat_session.h"
#include "fakes/fake_http_transport.h"
#include "fakes/memory_stores.h"
#include "feature/conversations/domain/conference_info.h"
#include "feature/conversations/domain/conversation_calls.h"
#include "feature/conversations/domain/search/conversation_search_runner.h"
#include "feature/conversations/infrastructure/rest_conversation_history.h"
#include "timing.h"

#include <QGuiApplication>
#include <QQmlEngine>
#include <QQuickItem>
#include <QQuickView>

#include <algorithm>

// Shows 20,000 found messages and scrolls through them.

using namespace Qt::StringLiterals;

static QByteArray largeReply()
{
    QJsonArray conversations;
    for (int conversation = 0; conversation < 500; ++conversation) {
        QJsonArray messages;
        for (int i = 0; i < 40; ++i) {
            const int number = i * 500 + conversation;
            messages.append(QJsonObject{
                {u"qvMessageID"_s, u"%1"_s.arg(0x1000000000000000 + number, 16, 16)},
                {u"messageType"_s, 1},
                {u"sentTime"_s, 1'700'000'000 + number * 300},
                {u"senderType"_s, 1},
                {u"senderID"_s, i % 3 == 0 ? u"12345"_s : QString::number(100'000 + conversation)},
                {u"content"_s,
                    u"Proszę o sprawdzenie zestawienia z wczoraj, zanim wyślemy je do zarządu :) "
                    "Zmieniły się dwie kolumny, a suma nie zgadza się z tą z września #%1"_s.arg(
                        number)},
            });
        }
        conversations.append(QJsonObject{
            {u"conversationID"_s, u"%1"_s.arg(0x4000000000000000 + conversation, 16, 16)},
            {u"interlocutorType"_s, 1},
            {u"interlocutorID"_s, QString::number(100'000 + conversation)},
            {u"messages"_s, messages},
        });
    }
    const QJsonObject result{{u"status"_s, 0}, {u"conversations"_s, conversations}};
    return QJsonDocument(QJsonObject{{u"result"_s, result}}).toJson(QJsonDocument::Compact);
}

static QQuickItem* findHit(QQuickItem* item)
{
    if (!item->isVisible() || item->opacity() == 0)
        return nullptr;
    if (QByteArray(item->metaObject()->className()).startsWith("MessageHitRow"))
        return item;
    for (QQuickItem* child : item->childItems()) {
        if (QQuickItem* found = findHit(child))
            return found;
    }
    return nullptr;
}

int main(int argc, char* argv[])
{
    const QGuiApplication application(argc, argv);
    const auto transport = std::make_shared<FakeHttpTransport>();
    transport->reply = HttpReply{.status = 200, .body = largeReply()};
    services().substitute<ConversationHistoryRepository>(std::make_shared<RestConversationHistory>(
        12345, fakeApiHttpClient(transport), fakeApiHttpClient(transport)));
    const ChatSession session;
    RegistrationHelper helper(services(), Environment::test);
    helper.registerLazySingleton<PreferencesStore, MemoryPreferencesStore>();
    helper.registerLazySingleton<LastConversationDao>();
    helper.registerLazySingleton<ConversationList>();
    helper.registerLazySingleton<ConversationCalls>();
    helper.registerLazySingleton<ConferenceInfoLocalRepository>();
    helper.registerLazySingleton<ConversationSearchState>();
    helper.registerLazySingleton<ConversationSearchRunner>();
    registerL10n(helper);
    const auto runner = services().resolve<ConversationSearchRunner>();

    QQuickView window;
    window.engine()->addImportPath(u"qrc:/qt/qml"_s);
    window.resize(900, 640);
    window.setResizeMode(QQuickView::SizeRootObjectToView);
    window.setSource(QUrl(u"qrc:/qt/qml/Orvo/Conversations/ConversationListView.qml"_s));
    window.show();
    while (!window.isExposed())
        QCoreApplication::processEvents();

    QQuickItem* hit = nullptr;
    QObject::connect(
        &window, &QQuickWindow::frameSwapped, [&] { hit = findHit(window.contentItem()); });
    double longest = 0;
    print(u"20,000 hits after their reply"_s, elapsedMilliseconds([&] {
        services().resolve<ConversationSearchState>()->setConversationSearchText(u"zestaw"_s);
        while (!hit) {
            const double before = workedMilliseconds();
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
            longest = std::max(longest, workedMilliseconds() - before);
        }
    }));
    print(u"The window's longest work at a stretch"_s, longest);

    auto* list = hit->property("list").value<QQuickItem*>();
    std::vector<double> frames;
    int shownFrames = 0;
    QObject::connect(&window, &QQuickWindow::frameSwapped, [&] { ++shownFrames; });
    for (int step = 1; step <= 1000; ++step) {
        const double before = workedMilliseconds();
        list->setProperty("contentY", list->property("originY").toDouble() + step * 120);
        const int former = shownFrames;
        while (shownFrames == former)
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
        frames.push_back(workedMilliseconds() - before);
    }
    std::ranges::sort(frames);
    print(u"Work for a frame while scrolling through 1,200 hits"_s, frames[frames.size() / 2]);
    print(u"The slowest frame"_s, frames.back());
}
