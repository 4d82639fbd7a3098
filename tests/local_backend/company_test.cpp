#include "company/company.h"

#include <QTemporaryDir>
#include <QTest>

using namespace Qt::StringLiterals;

class CompanyTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void aPauseOfADayBeginsANewConversation()
    {
        static constexpr quint32 hour = 60 * 60;
        const QTemporaryDir folder;
        QList<quint64> conversations;
        for (const quint32 time : {1 * hour, 24 * hour, 48 * hour, 49 * hour}) {
            // The company is loaded from its file again each time.
            Company company(folder.filePath(u"company.json"_s),
                [](Company& empty) { empty.accounts.push_back({.number = 1}); });
            company.addMessage({.sender = 1, .receiver = 3, .time = time});
            conversations.append(
                company.addMessage({.sender = 2, .receiver = 1, .time = time}).conversation);
        }
        QCOMPARE(conversations[1], conversations[0]);
        QVERIFY(conversations[2] != conversations[1]);
        QCOMPARE(conversations[3], conversations[2]);
    }

    void oldFilesStillLoad()
    {
        const QTemporaryDir folder;
        QFile file(folder.filePath(u"company.json"_s));
        QVERIFY(file.open(QFile::WriteOnly));
        file.write(R"({"organizations": [{"id": 1, "name": "Kredki", "admin": 1}],
            "departments": [{"id": 1010, "name": "Firma", "parent": 0, "order": 1},
                {"id": 1011, "name": "Biuro", "parent": 1010, "order": 1}],
            "accounts": [{"number": 1, "name": "Anna", "organization": 1, "department": 1010},
                {"number": 2, "name": "Jan", "organization": 1, "department": 1011},
                {"number": 3, "name": "Ewa", "organization": 1, "department": 0}]})");
        file.close();

        QStringList groups;
        for (int start = 0; start < 2; ++start) { // the second start reads the converted file
            Company company(file.fileName(), [](Company&) { });
            for (const auto& account : company.accounts)
                groups.append(company.scheme.pathTo(account.unit).join(u'/'));
            QVERIFY(company.find(1)->isAdmin && !company.find(2)->isAdmin);
        }
        const QStringList once{u"Firma/Kierownictwo"_s, u"Firma/Biuro"_s, {}};
        QCOMPARE(groups, once + once);
    }
};

QTEST_GUILESS_MAIN(CompanyTest)
#include "company_test.moc"
