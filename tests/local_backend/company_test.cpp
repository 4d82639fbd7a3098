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
            // It goes on where it was before the end of the program.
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
};

QTEST_GUILESS_MAIN(CompanyTest)
#include "company_test.moc"
