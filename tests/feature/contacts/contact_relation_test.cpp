#include "feature/contacts/domain/contact_relation.h"
#include "feature/contacts/domain/profile_links.h"

#include <QTest>

using namespace Qt::StringLiterals;

class ContactRelationTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void websitesOpenAsWebPagesOnly_data()
    {
        QTest::addColumn<QString>("written");
        QTest::addColumn<QUrl>("opened");
        const auto row = [](const QString& written, const char* opened) {
            QTest::newRow(qPrintable(written)) << written << QUrl(QString::fromLatin1(opened));
        };
        row(u" www.orvo.example "_s, "https://www.orvo.example");
        row(u"orvo.example:8080/a?b=c"_s, "https://orvo.example:8080/a?b=c");
        row(u"http://orvo.example"_s, "http://orvo.example");
        row(u"HTTPS://orvo.example"_s, "https://orvo.example");
        row(u"javascript:alert(1)"_s, "");
        row(u"file:///etc/passwd"_s, "");
        row(u"mailto:a@b.test"_s, "");
        row(u""_s, "");
    }

    void websitesOpenAsWebPagesOnly()
    {
        QFETCH(QString, written);
        QTEST(websiteAddress(written), "opened");
    }

    void theGroupPathEndsAtTheContactsGroup()
    {
        const ContactList list{
            .groups = {{.id = 3, .name = u"Favourites"_s}, {.id = 1001, .name = u"Company"_s},
                {.id = 1100, .name = u"Poland"_s, .parentId = 1001},
                {.id = 1200, .name = u"Sales"_s, .parentId = 1100},
                {.id = 1300, .name = u"A"_s, .parentId = 1301},
                {.id = 1301, .name = u"B"_s, .parentId = 1300}}};
        const auto path = [&](std::vector<qint64> groups) {
            return contactGroupPath(list, {.groupIds = std::move(groups)}).join(u'/');
        };
        QCOMPARE(path({3, 2000, 1200}), u"Company/Poland/Sales"_s);
        QCOMPARE(path({3}), QString());
        QCOMPARE(path({1999}), QString());
        QCOMPARE(path({1300}), u"B/A"_s); // each group is the other's parent
    }

    void colleaguesAndBotsCannotBeRemoved()
    {
        QCOMPARE(relationTo(nullptr), ContactRelation::canBefriend);
        const Contact stranger{.kind = ContactKind::temporary};
        QCOMPARE(relationTo(&stranger), ContactRelation::canBefriend);
        const Contact friendly;
        QCOMPARE(relationTo(&friendly), ContactRelation::canUnfriend);
        const Contact colleague{.externalId = u"7"_s};
        QCOMPARE(relationTo(&colleague), ContactRelation::canNotUnfriend);
        const Contact bot{.isBot = true};
        QCOMPARE(relationTo(&bot), ContactRelation::canNotUnfriend);
    }
};

QTEST_APPLESS_MAIN(ContactRelationTest)
#include "contact_relation_test.moc"
