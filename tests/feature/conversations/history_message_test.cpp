#include "core/api/api_result.h"
#include "feature/conversations/infrastructure/history_message.h"

#include <QTest>

using namespace Qt::StringLiterals;

class HistoryMessageTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void aMessageGetsItsOwnAttachments()
    {
        const HistoryMessageRef message{.qvMessageID = u"1a"_s,
            .messageType = 11,
            .sentTime = 0,
            .senderType = 2,
            .senderID = u"9"_s,
            .content = std::nullopt};
        const auto attachment = [](const QString& id, const QString& type, const QString& link) {
            return HistoryAttachmentRef{.qvMessageID = id, .attachmentType = type, .content = link};
        };
        const auto entry = convertMessageWithAttachments(message,
            {attachment(u"1a"_s, u"image"_s, u"a"_s), attachment(u"2b"_s, u"file"_s, u"b"_s),
                attachment(u"1a"_s, u"Image"_s, u"c"_s)});
        QCOMPARE(entry,
            (LastMessagesEntry{.messageId = u"1a"_s,
                .messageType = HistoryMessageType::incomingTovric,
                .sender = {.id = u"9"_s, .type = InterlocutorType::conference},
                .sentTime = QDateTime::fromSecsSinceEpoch(0),
                .content = std::nullopt,
                .attachments = {{u"a"_s, PeekType::image}, {u"c"_s, PeekType::unknown}}}));
    }

    void invalidRecordsAreRefused_data()
    {
        QTest::addColumn<int>("messageType");
        QTest::addColumn<int>("senderType");
        QTest::addColumn<qint64>("sentTime");
        QTest::newRow("no message type") << 0 << 1 << 0LL;
        QTest::newRow("a later message type") << 12 << 1 << 0LL;
        QTest::newRow("no sender type") << 1 << 0 << 0LL;
        QTest::newRow("an impossible time") << 1 << 1 << 9'200'000'000'000'000'000LL;
    }

    void invalidRecordsAreRefused()
    {
        QFETCH(int, messageType);
        QFETCH(int, senderType);
        QFETCH(qint64, sentTime);
        const HistoryMessageRef message{
            .messageType = messageType, .sentTime = sentTime, .senderType = senderType};
        QVERIFY_THROWS_EXCEPTION(
            UnreadableReplyFailure, convertMessageWithAttachments(message, {}));
    }
};

QTEST_GUILESS_MAIN(HistoryMessageTest)
#include "history_message_test.moc"
