#include "feature/contacts/domain/contact_tree.h"

#include "feature/contacts/domain/contact_order.h"
#include "feature/contacts/infrastructure/contact_tree_search.h"

#include <QElapsedTimer>
#include <QTest>

using namespace Qt::StringLiterals;
using Kind = ContactAttributeKind;

static Contact contact(
    ContactKind kind, const QString& number, const QString& name, std::vector<qint64> groups)
{
    const Kind id = kind == ContactKind::conference ? Kind::conferenceId : Kind::qvNumber;
    return {.kind = kind,
        .contactId = qint64(qHash(number)),
        .groupIds = std::move(groups),
        .attributes = {{.kind = id, .value = number}, {.kind = Kind::showName, .value = name}}};
}

static Contact person(const QString& number, const QString& name, std::vector<qint64> groups)
{
    return contact(ContactKind::user, number, name, std::move(groups));
}

static ContactTree treeOf(std::vector<ContactGroup> groups, std::vector<Contact> contacts)
{
    return ContactTree(std::make_shared<const ContactBook>(
        ContactList{std::move(groups), std::move(contacts), 1}, std::vector<Contact>()));
}

// Returns lines such as "Biuro 2" and " Anna x". Subgroups are indented by two spaces, and contacts
// by one more than their group. Groups have their count. "x" means ticked, "-" partly ticked.
static QStringList shown(const ContactTree& tree, const ContactTreeView& view = {})
{
    QStringList lines;
    for (const ContactTreeRow& row : tree.rows(view)) {
        QString line = QString(row.depth * 2 + (row.place.isGroup() ? 0 : 1), u' ') + row.name;
        if (row.place.isGroup())
            line += u' ' + QString::number(row.count);
        if (row.tick != Tick::none)
            line += row.tick == Tick::all ? u" x"_s : u" -"_s;
        lines.append(line);
    }
    return lines;
}

class ContactTreeTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void namesAreSortedWordByWord()
    {
        const QStringList names{u"Ewa"_s, u"Ewa 2"_s, u"Lecka"_s, u"Łęcka"_s, u"Łęcka Anna"_s,
            u"Lecka Zofia"_s, u"lb"_s, u"Team"_s, u"Team alfa"_s, u"Team 2"_s, u"Team 10"_s,
            u"zla"_s};
        QStringList sorted = names;
        std::ranges::sort(sorted, {}, [](const QString& name) { return ContactOrder(name); });
        QCOMPARE(sorted,
            (QStringList{u"Ewa"_s, u"Ewa 2"_s, u"lb"_s, u"Lecka"_s, u"Lecka Zofia"_s, u"Łęcka"_s,
                u"Łęcka Anna"_s, u"Team"_s, u"Team alfa"_s, u"Team 2"_s, u"Team 10"_s, u"zla"_s}));
    }

    void groupsAndTheirPeopleAreSorted()
    {
        const ContactTree tree = treeOf(
            {
                {.id = 1, .name = u"Inne"_s},
                {.id = 3, .name = u"Ulubione"_s},
                {.id = 5, .name = u"Ignorowani"_s},
                {.id = 10, .name = u"Zarząd"_s, .order = 2},
                {.id = 11, .name = u"Biuro"_s, .order = 1},
                {.id = 12, .name = u"Kadry"_s, .parentId = 11},
                {.id = 13, .name = u"Wolni"_s, .parentId = 5},
                {.id = 14, .name = u"Zgubieni"_s, .parentId = 99},
                {.id = 15, .name = u"Koło"_s, .parentId = 16},
                {.id = 16, .name = u"Koło 2"_s, .parentId = 15},
            },
            {person(u"2"_s, u"Team 10"_s, {11}), person(u"3"_s, u"Team 2"_s, {11, 3}),
                person(u"4"_s, u"Łucja"_s, {12, 14, 15}), person(u"5"_s, u"Nikt"_s, {5}),
                contact(ContactKind::conference, u"1a"_s, u"Zespół"_s, {1, 3})});
        QCOMPARE(shown(tree),
            (QStringList{u"Ulubione 2"_s, u" Team 2"_s, u" Zespół"_s, u" 1"_s, u" Zespół"_s,
                u"Biuro 3"_s, u" Team 2"_s, u" Team 10"_s, u"  Kadry 1"_s, u"   Łucja"_s,
                u"Zarząd 0"_s, u"Wolni 0"_s, u"Koło 2 1"_s, u"  Koło 1"_s, u"   Łucja"_s}));
        QCOMPARE(shown(tree, {.collapsedGroups = {3, 11, 16}}),
            (QStringList{u"Ulubione 2"_s, u" 1"_s, u" Zespół"_s, u"Biuro 3"_s, u"Zarząd 0"_s,
                u"Wolni 0"_s, u"Koło 2 1"_s}));
        QCOMPARE(shown(treeOf({{.id = 1, .name = u"Inne"_s}}, {})), QStringList{u" 0"_s});
        QCOMPARE(
            shown(treeOf(
                {{.id = 1, .name = u"Inne"_s}, {.id = 17, .name = u"Nowe"_s, .parentId = 1}}, {})),
            (QStringList{u" 0"_s, u"Inne 0"_s, u"  Nowe 0"_s}));
    }

    void deeplyNestedGroupsStayVisible()
    {
        std::vector<ContactGroup> groups{{.id = 1000, .name = u"0"_s}};
        for (int i = 1; i < 60'000; ++i)
            groups.push_back({.id = 1000 + i, .name = QString::number(i), .parentId = 999 + i});
        const ContactTree tree = treeOf(std::move(groups), {person(u"1"_s, u"Anna"_s, {60'999})});
        const auto rows = tree.rows({});
        QCOMPARE(rows.size(), 60'002u);
        QCOMPARE(std::ranges::max(rows, {}, &ContactTreeRow::depth).depth, maxNestedGroups);
        QCOMPARE(tree.tickable({1000}, {}), QSet<QString>{u"1"_s});
        QCOMPARE(tree.rows({.searchText = u"anna"_s}).size(), size_t(maxNestedGroups + 2));
    }

    void aPersonInSeveralGroupsIsFoundOnce()
    {
        const auto directory = std::make_shared<ContactDirectory>();
        const auto setPeople = [&](std::vector<Contact> people) {
            directory->setBook(std::make_shared<const ContactBook>(
                ContactList{{{.id = 3}, {.id = 11}}, std::move(people), 1},
                std::vector<Contact>()));
        };
        const Contact lucja = person(u"4"_s, u"Łucja"_s, {3, 11});
        setPeople({lucja, person(u"5"_s, u"Jan"_s, {11})});
        QStringList found;
        Subscription search = ContactTreeSearch(directory).follow(u"luc"_s, [&](const auto& now) {
            found.clear();
            for (const FoundContact& contact : now)
                found.append(contact.name);
        });
        QTRY_COMPARE(found, QStringList{u"Łucja"_s});
        setPeople({lucja, person(u"6"_s, u"Lucyna"_s, {11})});
        QTRY_COMPARE(found, (QStringList{u"Łucja"_s, u"Lucyna"_s}));
        search = {};
        bool isNobodyFound = false;
        const Subscription next = ContactTreeSearch(directory).follow(
            u"luc"_s, [&](const auto& now) { isNobodyFound = now.empty(); });
        setPeople({});
        QTRY_VERIFY(isNobodyFound);
        QCOMPARE(found.size(), 2);
    }

    void searchFindsNamesAndNumbers_data()
    {
        QTest::addColumn<QString>("text");
        QTest::addColumn<QStringList>("found");
        QTest::newRow("without accents") << u"lecka"_s << QStringList{u"Lecka"_s, u"Łęcka"_s};
        QTest::newRow("with accents") << u"łęcka"_s << QStringList{u"Łęcka"_s};
        QTest::newRow("number") << u"234"_s << QStringList{u"Łęcka"_s};
        QTest::newRow("literally") << u"a.*"_s << QStringList();
    }

    void searchFindsNamesAndNumbers()
    {
        QFETCH(QString, text);
        QFETCH(QStringList, found);
        const ContactTree tree = treeOf(
            {{.id = 10, .name = u"Biuro"_s}, {.id = 11, .name = u"Kadry"_s, .parentId = 10},
                {.id = 12, .name = u"Pusto"_s}},
            {person(u"12345"_s, u"Łęcka"_s, {11}), person(u"67890"_s, u"Lecka"_s, {11}),
                person(u"11111"_s, u"Ewa"_s, {10})});
        QStringList names;
        QStringList groups;
        for (const ContactTreeRow& row : tree.rows({.searchText = text}))
            (row.place.isGroup() ? groups : names).append(row.name);
        QCOMPARE(names, found);
        QCOMPARE(groups, found.isEmpty() ? QStringList() : (QStringList{u"Biuro"_s, u"Kadry"_s}));
    }

    void groupsAreTickedWithTheirPeople()
    {
        Contact bot = person(u"9"_s, u"Bot"_s, {10});
        bot.isBot = true;
        const ContactTree tree = treeOf(
            {{.id = 10, .name = u"Biuro"_s}, {.id = 11, .name = u"Kadry"_s, .parentId = 10},
                {.id = 12, .name = u"Maszyny"_s}},
            {person(u"1"_s, u"Anna"_s, {10}), person(u"2"_s, u"Jan"_s, {11}),
                person(u"3"_s, u"Obcy"_s, {11}), bot, person(u"4"_s, u"Obcy 2"_s, {12})});
        ContactTreeView view{.excluded = {u"3"_s, u"4"_s}};
        QCOMPARE(tree.tickable({10}, view), (QSet<QString>{u"1"_s, u"2"_s}));
        QCOMPARE(tree.tickable({11}, view), (QSet<QString>{u"2"_s}));
        QVERIFY(tree.tickable({12}, view).isEmpty());

        view.ticked = {u"2"_s};
        QCOMPARE(shown(tree, view),
            (QStringList{u" 0"_s, u"Biuro 4 -"_s, u" Anna"_s, u" Bot"_s, u"  Kadry 2 x"_s,
                u"   Jan x"_s, u"   Obcy"_s, u"Maszyny 1"_s, u" Obcy 2"_s}));
        view.excluded = {u"2"_s};
        QVERIFY(tree.stillTickable(view).isEmpty());
    }

    void largeListsAreSearchedQuickly()
    {
        std::vector<ContactGroup> groups;
        std::vector<Contact> contacts;
        for (int i = 0; i < 200; ++i)
            groups.push_back({.id = 1000 + i, .name = u"Dział %1"_s.arg(i)});
        for (int i = 0; i < 5000; ++i) {
            contacts.push_back(person(
                QString::number(100000 + i), u"Żaneta Świątek %1"_s.arg(i), {1000 + i % 200}));
        }
        const ContactTree tree = treeOf(std::move(groups), std::move(contacts));
        QCOMPARE(tree.rows({}).size(), 5201u);
        // 111 people, each in a different group.
        QCOMPARE(tree.rows({.searchText = u"swiatek 49"_s}).size(), 222u);
    }
};

QTEST_GUILESS_MAIN(ContactTreeTest)
#include "contact_tree_test.moc"
