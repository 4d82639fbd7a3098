#include "core/text/text_search.h"

#include <QTest>

using namespace Qt::StringLiterals;

class TextSearchTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void findsWholeLetters_data()
    {
        QTest::addColumn<QString>("text");
        QTest::addColumn<QString>("pattern");
        QTest::addColumn<QString>("found");

        const auto add = [](const char16_t* text, const char16_t* pattern, const char16_t* found) {
            const QString pair = QString::fromUtf16(pattern) + u" in "_s + QString::fromUtf16(text);
            QTest::newRow(qPrintable(pair))
                << QString::fromUtf16(text) << QString::fromUtf16(pattern)
                << QString::fromUtf16(found);
        };
        add(u"Łódź", u"lodz", u"Łódź");
        add(u"Lodz", u"łódź", u"");
        add(u"Anna Łęcka", u"ŁĘCKA", u"Łęcka");
        add(u"Lecka", u"łęcka", u"");
        add(u"İle? Koń!", u"kon", u"Koń"); // "İ" has two characters in lower case
        add(u"Koń\u0301 x", u"kon", u"Koń\u0301"); // a combining accent belongs to its letter
        add(u"Straße", u"ss", u"ß");
        add(u"ß", u"s", u"ß");
        add(u"a.b", u"a.*", u"");
        add(u"👩 Ewa", u"ewa", u"Ewa");
        add(u"Ewa", u"", u"");
        add(u"Zażółć", u"żo", u"żó");
        add(u"Zazżó", u"żo", u"żó"); // the first "z" is no match
    }

    void findsWholeLetters()
    {
        QFETCH(QString, text);
        QFETCH(QString, pattern);
        QFETCH(QString, found);
        const SearchableText searched(text);
        const auto range = searched.find(SearchableText(pattern));
        QCOMPARE(searched.contains(SearchableText(pattern)), range.has_value());
        QCOMPARE(range ? text.sliced(range->start, range->length) : QString(), found);
    }
};

QTEST_APPLESS_MAIN(TextSearchTest)
#include "text_search_test.moc"
