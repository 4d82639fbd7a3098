#include "core/ui/messages/message_match.h"

#include <QTest>

#include <ctime>

using namespace Qt::StringLiterals;

// Emoticons are shown as {name}. Links are shown as [text] or, if the address differs, [text ->
// address].
static QString shown(const std::vector<MessageTextPart>& parts)
{
    QString result;
    for (const MessageTextPart& part : parts) {
        const QString mark(part.isMarked ? u"*"_s : QString());
        result += mark;
        if (part.emoticon)
            result += u"{%1}"_s.arg(part.emoticon->name);
        else if (part.link == part.text)
            result += u"[%1]"_s.arg(part.text);
        else if (!part.link.isEmpty())
            result += u"[%1 -> %2]"_s.arg(part.text, part.link);
        else
            result += part.text;
        result += mark;
    }
    return result;
}

static QString shown(QStringView text, MessageLinks links = MessageLinks::shown)
{
    return shown(parseMessageText(text, links));
}

class MessageTextParserTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void everyCodeHasItsPicture()
    {
        for (const Emoticon& emoticon : allEmoticons()) {
            const auto parts = parseMessageText(emoticon.code);
            QCOMPARE(parts.size(), 1);
            QCOMPARE(parts.front().emoticon, &emoticon);
        }
    }

    void emoticonsAndLinksAreFoundInTexts_data()
    {
        QTest::addColumn<QString>("text");
        QTest::addColumn<QString>("expected");
        const auto row = [](const QString& text, const QString& expected) {
            QTest::newRow(qPrintable(text)) << text << expected;
        };
        row({}, {});
        row(u"Hej:/ albo:/"_s, u"Hej{kwasny} albo{kwasny}"_s);
        row(u":P :p <lol> <LOL> <b>x</b>"_s, u"{jezyk} :p {lol} <LOL> <b>x</b>"_s);
        row(u":-(( ^^_^ nieeeee"_s, u"{smutny3}( {manga_usmiech}_^ {niee}ee"_s);
        row(u"<co?><co_jest?>]:->"_s, u"{co}{co_jest}{diabelek}"_s);
        row(u"hej:) https://example.com/a:)b www.example.com."_s,
            u"hej{usmiech} [https://example.com/a:)b] "
            "[www.example.com -> https://www.example.com]."_s);
        row(u"http://example.com/a!!b ftp://example.com/a!"_s,
            u"[http://example.com/a]{wykrzyknik}b [ftp://example.com/a]!"_s);
        row(u"https://x.com/orvo Https://len.pl Www.len.pl http://localhost"_s,
            u"[https://x.com/orvo] [Https://len.pl] [Www.len.pl -> https://Www.len.pl] "
            "http://localhost"_s);
        row(u"awww.example.com:8080! file://example.com/a"_s,
            u"a[www.example.com:8080 -> https://www.example.com:8080]! "
            "file://example.com/a"_s);
        row(u"<img src=\"http://pics.test/a.png\">"_s, u"<img src=\"[http://pics.test/a.png]\">"_s);
    }

    void emoticonsAndLinksAreFoundInTexts()
    {
        QFETCH(QString, text);
        QFETCH(QString, expected);
        QCOMPARE(shown(text), expected);
    }

    void linksDoNotIncludeTheTextAroundThem_data()
    {
        QTest::addColumn<QString>("text");
        QTest::addColumn<QString>("expected");
        const auto row = [](const QString& text, const QString& expected) {
            QTest::newRow(qPrintable(text)) << text << expected;
        };
        row(u"See https://len.pl/offer."_s, u"See [https://len.pl/offer]."_s);
        row(u"(https://len.pl/prices), [https://len.pl/a]?!"_s,
            u"([https://len.pl/prices]), [[https://len.pl/a]]?!"_s);
        row(u"https://len.pl/7,114884,nowa-ustawa.html, https://len.pl/a,"_s,
            u"[https://len.pl/7,114884,nowa-ustawa.html], [https://len.pl/a],"_s);
        row(u"https://len.pl/1,https://len.pl/2,www.len.pl"_s,
            u"[https://len.pl/1],[https://len.pl/2],[www.len.pl -> https://www.len.pl]"_s);
        row(u"(https://len.pl/Len_(roślina)) https://len.pl/?a[1]=2&b[]"_s,
            u"([https://len.pl/Len_(roślina)]) [https://len.pl/?a[1]=2&b[]]"_s);
        row(u"https://len.pl/zaz\u0307o\u0301łć https://len.plżeby"_s,
            u"[https://len.pl/zaz\u0307o\u0301łć] [https://len.pl]żeby"_s);
        row(u"https://Len.PL/A www.len.photography/a"_s,
            u"[https://Len.PL/A] [www.len.photography/a -> https://www.len.photography/a]"_s);
        row(u"<https://len.pl/x> https://len.pl/x;y"_s,
            u"<[https://len.pl/x]> [https://len.pl/x];y"_s);
        row(u"https://len.pl:) https://len.pl/a:-) https://len.pl/a:("_s,
            u"[https://len.pl]{usmiech} [https://len.pl/a]{usmiech2} [https://len.pl/a]{smutny2}"_s);
        row(u"https://len.pl/a?? https://len.pl/a:)b"_s,
            u"[https://len.pl/a]{pytajnik} [https://len.pl/a:)b]"_s);
        row(u"[https://len.pl/a](https://len.pl/a) https://len.pl[3]"_s,
            u"[[https://len.pl/a]]([https://len.pl/a]) [https://len.pl][3]"_s);
        row(u"www.len.pl,tel. 600 www.len.pl,biuro@firma.pl www.len.pl:biuro@firma.pl"_s,
            u"[www.len.pl -> https://www.len.pl],tel. 600 "
            "[www.len.pl -> https://www.len.pl],biuro@firma.pl "
            "[www.len.pl -> https://www.len.pl]:biuro@firma.pl"_s);
        row(u"https://web.archive.org/web/2020/https://len.pl/"_s,
            u"[https://web.archive.org/web/2020/https://len.pl/]"_s);
        row(u"ftp://jan@len.pl:21/a http://10.0.0.7:8080/a"_s,
            u"[ftp://jan@len.pl:21/a] [http://10.0.0.7:8080/a]"_s);
        row(u"https://len.xn--p1ai/a https://len.XN--J1AMH- https://len.v2"_s,
            u"[https://len.xn--p1ai/a] [https://len.XN--J1AMH]- https://len.v2"_s);
    }

    void linksDoNotIncludeTheTextAroundThem()
    {
        QFETCH(QString, text);
        QFETCH(QString, expected);
        QCOMPARE(shown(text), expected);
    }

    void hostileTextsAreParsedInTime()
    {
        for (const QString& piece : {u"http://a.b("_s, u"http://aa.bb("_s, u"(["_s, u".)"_s,
                 u":)"_s, u"www.1"_s, u",www."_s, u"https://aa.1.1."_s}) {
            const QString text = u"http://aa.bb/"_s + piece.repeated(1'000'000 / piece.size());
            const auto start = std::clock(); // processor time: other programs may be busy
            QVERIFY(!parseMessageText(text).empty());
            QVERIFY2(std::clock() - start < 5 * CLOCKS_PER_SEC, qPrintable(piece));
        }
    }

    // Marked parts are between asterisks.
    void matchesAreMarkedAsWholeCharacters_data()
    {
        QTest::addColumn<QString>("message");
        QTest::addColumn<QString>("pattern");
        QTest::addColumn<QString>("expected");
        QTest::addColumn<QString>("shortened");
        const auto row = [](const QString& message, const QString& pattern, const QString& expected,
                             const QString& shortened = {}) {
            QTest::newRow(qPrintable(message.left(30)))
                << message << pattern << expected << (shortened.isEmpty() ? expected : shortened);
        };
        row(u"İle? Koń!"_s, u" kon "_s, u"İle? *Koń*!"_s, u"...? *Koń*!"_s);
        row(u"Super :))"_s, u"super :)"_s, u"*Super **{wesoly}*"_s);
        row(u":))) tak"_s, u") tak"_s, u"{wesoly}*) tak*"_s, u"...*) tak*"_s);
        row(u"<b>kon</b> :)"_s, u"KON"_s, u"<b>*kon*</b> {usmiech}"_s,
            u"...b>*kon*</b> {usmiech}"_s);
        row(u"za 10\u00a0000 zł"_s, u"10 000"_s, u"za *10\u00a0000* zł"_s,
            u"...a *10\u00a0000* zł"_s);
        row(u"raz\ndwa\ttrzy"_s, u"dwa"_s, u"raz *dwa* trzy"_s, u"...z *dwa* trzy"_s);
        row(u"😀a hej :) http://a.pl :)"_s, u"hej"_s, u"😀a *hej* :) http://a.pl :)"_s,
            u"...a *hej* :) http://a.pl :)"_s);
        row(QString(20'000, u'a') + u"b"_s, u"ab"_s, QString(500, u'a') + u"*ab*"_s,
            u"...aa*ab*"_s);
    }

    void matchesAreMarkedAsWholeCharacters()
    {
        QFETCH(QString, message);
        QFETCH(QString, pattern);
        const auto found = findInMessage(message, pattern);
        QVERIFY(found);
        QTEST(shown(found->parts()), "expected");
        QTEST(shown(withShortBeginning(found->parts(), 2)), "shortened");
    }

    void previewsHaveNoLinks()
    {
        QCOMPARE(shown(u"hej:) http://example.com/:)a"_s, MessageLinks::ignored),
            u"hej{usmiech} http://example.com/:)a"_s);
    }

    // Only the beginning of a longer text may be parsed, and it may end within an emoji.
    void aTextMayEndWithHalfASurrogatePair()
    {
        const QString text = u":) https://len.pl/a 😀"_s;
        QCOMPARE(parseMessageText(QStringView(text).chopped(1)).size(), 5);
    }

    void theNumberOfEmoticonsIsLimited()
    {
        const QString text = u":)"_s.repeated(10'000);
        const auto parts = parseMessageText(text);
        QCOMPARE(parts.size(), 201);
        QCOMPARE(parts.back().text.size(), text.size() - 400);
    }
};

QTEST_GUILESS_MAIN(MessageTextParserTest)
#include "message_text_parser_test.moc"
