#include "company/links.h"
#include "core/ui/messages/message_text_parser.h"

#include <QTest>

using namespace Qt::StringLiterals;

// The preview of a link must open the same address as the link in the text.
class LinksTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void theBackEndFindsTheSameLinksAsTheClient_data()
    {
        QTest::addColumn<QString>("text");
        for (const QString& text :
            {u"See https://len.pl/offer."_s, u"(https://len.pl/prices), [https://len.pl/a]?!"_s,
                u"https://len.pl/7,114884,nowa-ustawa.html, https://len.pl/a,"_s,
                u"https://len.pl/1,https://len.pl/2,www.len.pl"_s,
                u"(https://len.pl/Len_(roślina)) https://len.pl/?a[1]=2&b[]"_s,
                u"https://Len.PL/A <www.len.photography/a>"_s, u"https://len.pl/x;y"_s,
                u"https://len.pl:) https://len.pl/a:("_s}) {
            QTest::newRow(qPrintable(text)) << text;
        }
    }

    void theBackEndFindsTheSameLinksAsTheClient()
    {
        QFETCH(QString, text);
        QStringList shown;
        for (const MessageTextPart& part : parseMessageText(text)) {
            if (!part.link.isEmpty())
                shown.append(part.text.toString());
        }
        QCOMPARE(linksIn(text), shown);
    }

    void aHostIsNotTheNameOfAFile()
    {
        QCOMPARE(typeOfLink(u"www.len.pl"_s), u"link");
        QCOMPARE(typeOfLink(u"www.len.pl/prices.pdf"_s), u"file");
        QCOMPARE(typeOfLink(u"https://len.pl/plan.png"_s), u"image");
    }
};

QTEST_GUILESS_MAIN(LinksTest)
#include "links_test.moc"
