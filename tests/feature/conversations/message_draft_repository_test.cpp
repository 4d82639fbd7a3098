#include "await.h"
#include "feature/conversations/domain/message_draft_repository.h"
#include "feature/conversations/domain/refused_texts.h"

#include <QTest>

using namespace Qt::StringLiterals;

static const Interlocutor anna{.id = u"100"_s, .type = InterlocutorType::user};
static const Interlocutor group{.id = u"100"_s, .type = InterlocutorType::conference};

class MessageDraftRepositoryTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        m_database = await(LocalDatabase::open({}, {}));
        m_drafts = std::make_shared<MessageDraftRepository>(m_database);
    }

    void cleanup() { await(m_database->close()); }

    void eachChatHasOneDraft()
    {
        await(m_drafts->saveDraft(anna, u"Dzi"_s));
        await(m_drafts->saveDraft(anna, u"Dzień dobry"_s));
        await(m_drafts->saveDraft(group, u"Hej"_s));
        QCOMPARE(await(m_drafts->loadDraft(anna)), u"Dzień dobry"_s);
        QCOMPARE(await(m_drafts->loadDraft(group)), u"Hej"_s);

        await(m_drafts->saveDraft(anna, {}));
        QCOMPARE(await(m_drafts->loadDraft(anna)), QString());
        QCOMPARE(await(m_drafts->loadDraft(group)), u"Hej"_s);
    }

    void refusedTextsComeBackOnceInTheOrderOfWriting()
    {
        const QDateTime now = QDateTime::currentDateTime();
        refuse({.interlocutor = anna, .text = u"second"_s, .writtenAt = now});
        refuse({.interlocutor = anna,
            .text = u"first"_s,
            .writtenAt = now.addSecs(-10),
            .isByStrangerRule = true});
        refuse({.interlocutor = group, .text = u"to others"_s, .writtenAt = now});

        std::optional<qint64> waiting;
        const auto subscription
            = m_drafts->watchRefusedTexts(anna).subscribe([&](qint64 count) { waiting = count; });
        QTRY_COMPARE(waiting, 2);
        const ReturnedTexts returned = await(m_drafts->takeBackRefusedTexts(anna, u"typed"_s));
        QCOMPARE(returned.text, u"first\nsecond"_s);
        QVERIFY(returned.areByStrangerRule);
        QCOMPARE(await(m_drafts->loadDraft(anna)), u"first\nsecond\ntyped"_s);
        QTRY_COMPARE(waiting, 0);
        QCOMPARE(await(m_drafts->takeBackRefusedTexts(group, {})).text, u"to others"_s);
    }

private:
    void refuse(const RefusedText& text)
    {
        await(m_database->write(
            [text](SqlConnection& connection) { storeRefusedText(connection, text); }));
    }

    std::shared_ptr<LocalDatabase> m_database;
    std::shared_ptr<MessageDraftRepository> m_drafts;
};

QTEST_GUILESS_MAIN(MessageDraftRepositoryTest)
#include "message_draft_repository_test.moc"
