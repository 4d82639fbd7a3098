/*
 * Compares the forms that a row or a companion can take: a list of names and JSON values, a
 * readable text, and the columns with their SQL values. The expectations are complete lists and
 * texts, so a renamed, missing or reordered field fails a test. No database is involved.
 */
#include "core/database/row_forms.h"
#include "core/database/tables/contact_tables.h"
#include "core/database/tables/message_tables.h"

#include <QTest>

using namespace Qt::StringLiterals;

class RowFormsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void aRowHasAllItsFieldsInOrder()
    {
        // 1500 ms stay 1500 in JSON but become 1 as a column value, which counts seconds. The null
        // externalId is kept in JSON and left out of the columns.
        const TemporaryContactEntityData row{
            .contactId = 7, .externalId = {}, .createdAt = QDateTime::fromMSecsSinceEpoch(1500)};
        QCOMPARE(toJsonMap(row),
            (QList<std::pair<QString, QVariant>>{
                {u"contactId"_s, 7LL}, {u"externalId"_s, QVariant()}, {u"createdAt"_s, 1500LL}}));
        QCOMPARE(toText(row),
            u"TemporaryContactEntityData(contactId: 7, externalId: null, createdAt: %1)"_s.arg(
                row.createdAt.toString(Qt::ISODateWithMs)));
        // The fraction of a second is not stored.
        QCOMPARE(toColumnValues(row),
            (std::vector<std::pair<QByteArray, SqlValue>>{{"contact_id", 7}, {"created_at", 1}}));
    }

    void aCompanionHasWhatWasGiven()
    {
        // The timestamp is given as null, which differs from not being given: it becomes a column
        // with an empty value, while absent fields yield no column.
        const ReadMessageEntityCompanion companion{
            .reader = u"100"_s, .timestamp = std::optional<QDateTime>()};
        QCOMPARE(toColumnValues(companion),
            (std::vector<std::pair<QByteArray, SqlValue>>{
                {"reader", u"100"_s}, {"timestamp", SqlValue()}}));
        QCOMPARE(toText(companion),
            u"ReadMessageEntityCompanion(createdAt: Value.absent(), reader: Value(100), "
            "messageId: Value.absent(), interlocutorId: Value.absent(), "
            "interlocutorType: Value.absent(), timestamp: Value(null), rowid: Value.absent())"_s);
        QCOMPARE(toText(BotContactEntityCompanion{.contactId = 7}),
            u"BotContactEntityCompanion(createdAt: Value.absent(), id: Value.absent(), "
            "contactId: Value(7))"_s);
    }

    void convertedFieldsHaveTheirOwnForms()
    {
        const AttachmentEntityData attachment{.peekType = PeekType::image};
        QCOMPARE(toJsonMap(attachment).last().second, u"image"_s);
        QVERIFY(toText(attachment).endsWith(u"peekType: PeekType.image)"_s));
        // The type isn't set and takes its default, 1. In JSON the interlocutor is a nested map,
        // not the text that its database column holds.
        const MessageDraftEntityData draft{.interlocutor = {.id = u"42"_s}};
        QCOMPARE(toJsonMap(draft).at(2).second, (QVariantMap{{u"id"_s, u"42"_s}, {u"type"_s, 1}}));
    }
};

QTEST_GUILESS_MAIN(RowFormsTest)
#include "row_forms_test.moc"
