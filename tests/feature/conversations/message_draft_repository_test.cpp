/*
 * Checks how drafts and refused texts are kept per chat, in a local database that each test opens
 * anew. A refused text waits in its own table until a draft is saved together with the id of the
 * last refused text it includes; that save removes the waiting rows up to this id. The last test
 * goes on while the disk is full and then reads through a new repository, to show that the changes
 * reached the database.
 */
#include "await.h"
#include "feature/conversations/infrastructure/chats/pending_text_rows.h"
#include "full_disk.h"

#include <QTemporaryDir>
#include <QTest>

using namespace Qt::StringLiterals;

// Both chats have the same id and differ only in type, so a draft stored by id alone would be
// mixed up between them.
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

        // Saving an empty text clears the draft of this chat and leaves the group's alone.
        await(m_drafts->saveDraft(anna, {}));
        QCOMPARE(await(m_drafts->loadDraft(anna)), QString());
        QCOMPARE(await(m_drafts->loadDraft(group)), u"Hej"_s);
    }

    void refusedTextsWaitUntilTheyArePartOfTheDraft()
    {
        const QDateTime now = QDateTime::fromSecsSinceEpoch(1000);
        // Stored first although it is the later text: the list below is ordered by time, 990 s
        // before 1000 s, not by the order of storing.
        refuse({anna, u"second"_s, now});
        refuse({anna, u"first"_s, now.addSecs(-10), true});
        refuse({group, u"to others"_s, now});

        std::vector<RefusedText> waiting;
        const auto subscription = m_drafts->watchRefusedTexts(anna).subscribe(
            [&](const std::vector<RefusedText>& texts) { waiting = texts; });
        QTRY_COMPARE(waiting.size(), 2);
        QCOMPARE(waiting[0].text, u"first"_s);
        QVERIFY(waiting[0].isByStrangerRule);
        QCOMPARE(waiting[1].text, u"second"_s);

        // "first" was stored after "second", so its id is the higher one and covers both rows.
        const qint64 lastId = waiting[0].id;
        // A draft saved without an id removes no refused text, so three are waiting after the next
        // refusal.
        await(m_drafts->saveDraft(anna, u"typed meanwhile"_s));
        refuse({anna, u"third"_s, now});
        QTRY_COMPARE(waiting.size(), 3);
        // Removes the rows up to lastId. "third" was refused later, has a higher id and must stay,
        // because this draft doesn't contain it.
        await(m_drafts->saveDraft(anna, u"first\nsecond\ntyped"_s, lastId));
        QTRY_COMPARE(waiting.size(), 1);
        QCOMPARE(waiting[0].text, u"third"_s);
    }

    void aFullDiskLosesNoDraft()
    {
        const QTemporaryDir folder;
        // The database from init is replaced by one in a file, which the full disk can affect.
        await(m_database->close());
        m_database = await(LocalDatabase::open(folder.filePath(u"user.sqlite"_s), u"password"_s));
        m_drafts = std::make_shared<MessageDraftRepository>(m_database);
        refuse({anna, u"refused"_s, QDateTime::fromSecsSinceEpoch(1000)});
        {
            const FullDisk full(0);
            // The 1 is the id of the text refused above, the first row of the new database.
            std::ignore = m_drafts->saveDraft(anna, u"refused\ntyped"_s, 1);
            std::ignore = m_drafts->saveDraft(group, u"Hej"_s);
            QTRY_VERIFY(!m_database->isWritable.value());
            std::ignore = m_drafts->addToDraft(group, u"!"_s);
            // Loading returns the newest state although it isn't on the disk yet, including the
            // "!" added to a draft that was itself still waiting.
            QCOMPARE(await(m_drafts->loadDraft(anna)), u"refused\ntyped"_s);
            QCOMPARE(await(m_drafts->loadDraft(group)), u"Hej!"_s);

            // Starts at -1 to tell an empty list from a callback that was never called.
            int count = -1; // becomes 0, because the draft already contains the refused text
            const auto subscription = m_drafts->watchRefusedTexts(anna).subscribe(
                [&](const std::vector<RefusedText>& texts) { count = int(texts.size()); });
            QTRY_COMPARE(count, 0);
        }
        // This save is awaited with space available again; the drafts that waited must be in the
        // database by then.
        await(m_drafts->saveDraft({.id = u"200"_s}, u"later"_s));
        // A new repository has no memory of the earlier calls, so it can only return what was
        // really stored.
        m_drafts = std::make_shared<MessageDraftRepository>(m_database);
        QCOMPARE(await(m_drafts->loadDraft(anna)), u"refused\ntyped"_s);
        QCOMPARE(await(m_drafts->loadDraft(group)), u"Hej!"_s);
    }

private:
    void refuse(const RefusedText& text)
    {
        // Awaited, so consecutive calls get their row ids in the order of the calls.
        await(m_database->write(
            [text](SqlConnection& connection) { storeRefusedText(connection, text); }));
    }

    std::shared_ptr<LocalDatabase> m_database;
    std::shared_ptr<MessageDraftRepository> m_drafts;
};

QTEST_GUILESS_MAIN(MessageDraftRepositoryTest)
#include "message_draft_repository_test.moc"
