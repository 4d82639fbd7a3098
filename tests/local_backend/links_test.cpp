#include "company/links.h"

#include <QTest>

using namespace Qt::StringLiterals;

class LinksTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void aHostIsNotTheNameOfAFile()
    {
        QCOMPARE(typeOfLink(u"www.len.pl"_s), u"link");
        QCOMPARE(typeOfLink(u"www.len.pl/prices.pdf"_s), u"file");
        QCOMPARE(typeOfLink(u"https://len.pl/plan.png"_s), u"image");
    }
};

QTEST_GUILESS_MAIN(LinksTest)
#include "links_test.moc"
