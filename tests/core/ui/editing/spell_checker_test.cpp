#include "await.h"
#include "core/di/service_container.h"
#include "core/ui/editing/spell_checker.h"
#include "core/ui/l10n/spell_dictionary.h"

#include <QTest>

using namespace Qt::StringLiterals;

class ChosenLanguage : public LanguageRepository {
public:
    const ValueStream<InterfaceLanguage>& watchInterfaceLanguage() const override
    {
        return m_current;
    }
    Task<> savePreferredLanguage(InterfaceLanguage language) override
    {
        m_current.set(language);
        co_return;
    }

private:
    ValuePublisher<InterfaceLanguage> m_current{InterfaceLanguage::en};
};

class SpellCheckerTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase() { m_english = await(createSpellDictionary(u"en"_s)); }

    void onlyUnknownWordsAreMarked_data()
    {
        QTest::addColumn<QString>("text");
        QTest::addColumn<QStringList>("marked");
        QTest::newRow("nothing") << QString() << QStringList();
        QTest::newRow("words") << u"Monday isn't wrld"_s << QStringList{u"wrld"_s};
        QTest::newRow("capitals") << u"OK, HELLO Wrld!"_s << QStringList{u"Wrld"_s};
        QTest::newRow("apostrophes") << u"the dog’s xyzzy's 'quoted'"_s << QStringList{u"xyzzy"_s};
        QTest::newRow("digits") << u"house2 abcd123"_s << QStringList{u"abcd"_s};
        QTest::newRow("no words") << u"<hejka> wrrrr! www.exmple.com :P"_s << QStringList();
    }

    void onlyUnknownWordsAreMarked()
    {
        QFETCH(QString, text);
        QStringList marked;
        for (const TextRange& word : SpellChecker(m_english).misspeltWords(text))
            marked.append(text.sliced(word.start, word.length));
        QTEST(marked, "marked");
    }

    void theDictionaryFollowsTheLanguage()
    {
        const auto language = std::make_shared<ChosenLanguage>();
        const auto dictionary = std::make_shared<SpellDictionary>(language);
        const auto knows = [&](const QString& word) {
            const auto& words = dictionary->words().value();
            return words && words->spellCheckWord(word);
        };
        QTRY_VERIFY(knows(u"turtle"_s));
        std::ignore = language->savePreferredLanguage(InterfaceLanguage::pl);
        QTRY_VERIFY(knows(u"żółw"_s));
        QVERIFY(!knows(u"turtle"_s));
    }

private:
    std::shared_ptr<SpellDict> m_english;
};

QTEST_GUILESS_MAIN(SpellCheckerTest)
#include "spell_checker_test.moc"
