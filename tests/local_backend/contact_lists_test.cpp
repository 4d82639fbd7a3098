#include "company/contact_lists.h"
#include "company/demonstration_company.h"

#include <QTemporaryDir>
#include <QTest>

using namespace Qt::StringLiterals;

static constexpr quint32 anna = 12345;
static constexpr quint32 jan = 67890;
static constexpr quint32 piotr = 22222;
static constexpr quint32 packer = 24680;

// The demonstration company and its contact lists. The destructor writes them to their files.
struct TestBackend {
    explicit TestBackend(const QTemporaryDir& folder)
        : company(folder.filePath(u"company.json"_s), addDemonstrationCompany)
        , lists(company, folder.filePath(u"contacts.json"_s))
    {
    }

    // Returns the names of the groups and contacts that have changed after version `since`.
    QStringList changedNames(quint32 owner, qint64 since)
    {
        const auto& list = lists.of(owner);
        QStringList names;
        for (const auto& group : list.groups) {
            if (group.changed > since)
                names.append(group.name);
        }
        for (const auto& contact : list.contacts) {
            if (contact.changed > since)
                names.append(contact.valueOf(u"ShowName"_s));
        }
        return names;
    }

    const ListedContact* find(quint32 owner, quint32 number)
    {
        const auto& contacts = lists.of(owner).contacts;
        const auto found = std::ranges::find_if(contacts, [&](const ListedContact& contact) {
            return contact.valueOf(u"QVNumber"_s) == QString::number(number);
        });
        return found == contacts.end() ? nullptr : &*found;
    }

    Company company;
    ContactLists lists;
};

class ContactListsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void listsTellWhatHasChangedSinceAVersion()
    {
        const QTemporaryDir folder;
        qint64 version = 0;
        {
            TestBackend backend(folder);
            version = backend.lists.of(anna).version;
            QCOMPARE(backend.changedNames(anna, version), QStringList());
            const auto restricted = backend.lists.of(packer).version;

            backend.company.find(jan)->changeDirectoryEntry({{u"name"_s, u"Janusz"_s}});
            backend.company.scheme.find(backend.company.find(jan)->unit)->name = u"Finanse"_s;
            backend.lists.schemesChanged();
            QCOMPARE(backend.changedNames(anna, version),
                (QStringList{u"Finanse"_s, u"Janusz Zieliński"_s}));
            QCOMPARE(backend.lists.of(packer).version, restricted);
        }
        // After a restart, the same changes are still listed.
        TestBackend backend(folder);
        QCOMPARE(backend.changedNames(anna, version),
            (QStringList{u"Finanse"_s, u"Janusz Zieliński"_s}));
        const auto latest = backend.lists.of(anna).version;
        backend.company.removeFromOrganization(*backend.company.find(jan));
        backend.lists.schemesChanged();
        QVERIFY(!backend.find(anna, jan));
        QCOMPARE(backend.changedNames(anna, latest), QStringList());
        QVERIFY(backend.lists.of(anna).version > latest);
    }

    void listsShowThePeopleThatTheirOwnerMayContact()
    {
        const QTemporaryDir folder;
        TestBackend backend(folder);
        QStringList groups;
        for (const auto& group : backend.lists.of(packer).groups) {
            if (!group.isSpecial)
                groups.append(group.name);
        }
        QCOMPARE(groups,
            (QStringList{u"Produkcja"_s, u"Kierownicy zmian"_s, u"Lakiernia"_s, u"Pakownia"_s,
                u"Magazyn"_s}));
        QVERIFY(backend.find(packer, piotr) && !backend.find(packer, anna));
        QVERIFY(backend.find(anna, packer));

        // The right to contact a group includes its subgroups.
        Account& owner = *backend.company.find(packer);
        owner.contactableGroups = {backend.company.scheme.at(1, u"Biuro"_s)};
        backend.lists.schemesChanged();
        QVERIFY(backend.find(packer, jan));
        owner.isAdmin = true;
        backend.lists.schemesChanged();
        QVERIFY(backend.find(packer, anna));
    }

    void contactsAddedByTheOwnerKeepTheirNameAndGroups()
    {
        static constexpr quint32 zofia = 33333;
        const QTemporaryDir folder;
        TestBackend backend(folder);
        Account& customer = *backend.company.find(zofia);
        auto& list = backend.lists.of(anna);
        const auto version = backend.lists.beginChange(list);
        list.contacts.append({.id = list.nextId++,
            .groups = {1, 3},
            .attributes = {{list.nextId++, u"QVNumber"_s, QString::number(zofia)},
                {list.nextId++, u"ShowName"_s, u"Zosia"_s}},
            .changed = version,
            .isOwn = true});
        const auto home = std::exchange(customer.unit, backend.company.find(jan)->unit);
        const auto formerly = std::exchange(customer.organization, 1);
        backend.lists.schemesChanged();
        QCOMPARE(backend.find(anna, zofia)->groups, (QList<qint64>{customer.unit, 3}));
        QCOMPARE(backend.find(anna, zofia)->valueOf(u"ShowName"_s), u"Zosia"_s);

        customer.unit = home;
        customer.organization = formerly;
        backend.lists.schemesChanged();
        QCOMPARE(backend.find(anna, zofia)->groups, (QList<qint64>{1, 3}));
        QVERIFY(backend.find(anna, zofia)->externalId.isEmpty());
    }
};

QTEST_GUILESS_MAIN(ContactListsTest)
#include "contact_lists_test.moc"
