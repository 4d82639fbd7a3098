#include "feature/chat/presentation/chat_message_items.h"

#include <QTest>

using namespace Qt::StringLiterals;

static const QDateTime noon(QDate(2026, 3, 2), QTime(12, 0));

static ChatMessage message(int number, int seconds)
{
    return {.text = QString::number(number),
        .messageId = u"a%1"_s.arg(number),
        .timestamp = noon.addSecs(seconds),
        .attachments = {}};
}
static SentChatMessage own(int number, int seconds)
{
    return {message(number, seconds)};
}
static IncomingChatMessage from(const QString& sender, int number, int seconds)
{
    return {message(number, seconds), sender};
}

class ChatMessageItemsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void neighbouringMessagesDecideWhatIsShown()
    {
        const auto items = chatMessageItems({
            .messages = {own(6, 90'000), own(5, 200), from(u"7"_s, 4, 150), from(u"7"_s, 3, 120),
                from(u"8"_s, 2, 110), own(1, 0)},
            .names = {{u"7"_s, u"Anna"_s}, {u"8"_s, u"Jan"_s}},
            .isGroup = true,
        });
        const auto shown = [&](bool ChatMessageItem::* field) {
            QString flags;
            for (const ChatMessageItem& item : items)
                flags += item.*field ? u'1' : u'0';
            return flags;
        };
        QCOMPARE(shown(&ChatMessageItem::startsDay), u"100001");
        QCOMPARE(shown(&ChatMessageItem::isOldest), u"000001");
        QCOMPARE(shown(&ChatMessageItem::hasSameSenderAsPrevious), u"101000");
        QCOMPARE(shown(&ChatMessageItem::showsHeader), u"110111");
        QCOMPARE(shown(&ChatMessageItem::showsSender), u"000110");
        QCOMPARE(shown(&ChatMessageItem::showsAvatar), u"001010");
        QCOMPARE(shown(&ChatMessageItem::isSent), u"100000");
    }

    void readersAreShownAtTheLastMessageTheyHaveRead()
    {
        const auto items = chatMessageItems({
            .messages = {own(5, 50), from(u"7"_s, 4, 40), own(2, 20), own(1, 10)},
            .readMarkers = {{u"7"_s, {}, u"a4"_s, {}}, {u"8"_s, {}, u"a4"_s, {}},
                {u"9"_s, {}, u"a3"_s, {}}, {u"10"_s, {}, u"a0"_s, {}}},
        });
        QCOMPARE(items[0].readers, QStringList());
        QCOMPARE(items[1].readers, QStringList(u"8"_s)); // without 7, the sender
        QCOMPARE(items[2].readers, QStringList(u"9"_s)); // 9 has read up to a3, which isn't shown
        QCOMPARE(items[3].readers, QStringList());
    }

    // A text keeps its key, and so its row, while it is sent and stored.
    void pendingTextsComeLastUntilTheyAreStored()
    {
        PendingText text{
            .id = 8, .text = u"new"_s, .writtenAt = noon}; // this computer's clock is slow
        ChatContents contents{.messages = {own(1, 100)}, .pending = {text}};
        auto items = chatMessageItems(contents);
        QCOMPARE(items[0].text, u"new");
        QVERIFY(items[0].isSending && !items[0].isSent);
        QVERIFY(!items[1].isSent);
        const QString key = items[0].key;

        contents.pending[0].messageId = u"a2"_s;
        items = chatMessageItems(contents);
        QVERIFY(!items[0].isSending && items[0].isSent);

        contents.messages.insert(contents.messages.begin(), own(2, 110));
        contents.formerKeys = {{u"a2"_s, key}};
        items = chatMessageItems(contents);
        QCOMPARE(items.size(), 2u);
        QCOMPARE(items[0].key, key);
    }
};

QTEST_GUILESS_MAIN(ChatMessageItemsTest)
#include "chat_message_items_test.moc"
