#include "core/di/registration_helper.h"
#include "core/ui/l10n/stored_language_repository.h"
#include "core/ui/l10n/translator.h"
#include "fakes/memory_stores.h"
#include "view_under_test.h"

using namespace Qt::StringLiterals;

class LanguageTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        services().registerLazySingleton<LanguageRepository>([this](ServiceContainer&) {
            return std::make_shared<StoredLanguageRepository>(m_preferences);
        });
    }

    void theStoredLanguageIsUsedAfterARestart_data()
    {
        QTest::addColumn<QString>("stored");
        QTest::addColumn<InterfaceLanguage>("expected");
        QTest::addRow("Polish") << u"pl"_s << InterfaceLanguage::pl;
        QTest::addRow("English") << u"en"_s << InterfaceLanguage::en;
        QTest::addRow("none") << QString() << systemInterfaceLanguage();
        QTest::addRow("unknown") << u"de"_s << systemInterfaceLanguage();
    }

    void theStoredLanguageIsUsedAfterARestart()
    {
        QFETCH(QString, stored);
        QFETCH(InterfaceLanguage, expected);
        const auto preferences = std::make_shared<MemoryPreferencesStore>();
        preferences->values.insert(u"prefered_language"_s, stored);
        QCOMPARE(StoredLanguageRepository(preferences).watchInterfaceLanguage().value(), expected);
    }

    void anOpenViewChangesItsLanguage()
    {
        ViewUnderTest view(QUrl(u"qrc:/qt/qml/Orvo/Ui/RefreshLink.qml"_s));
        QVERIFY(view.isShown());
        Translator translator;
        translator.show(u"pl"_s);
        qmlEngine(view.find(u"Refresh"_s))->retranslate();
        QVERIFY(view.find(u"Odśwież"_s));
        QCOMPARE(QLocale().language(), QLocale::Polish);

        translator.show(u"en"_s);
        qmlEngine(view.find(u"Odśwież"_s))->retranslate();
        QVERIFY(view.find(u"Refresh"_s));
    }

    void theLanguageChangesAtOnceAndIsStored()
    {
        m_preferences->values.insert(u"prefered_language"_s, u"en"_s);
        ViewUnderTest view(QUrl(u"qrc:/qt/qml/Orvo/Ui/LanguageSwitchButton.qml"_s));
        QVERIFY(view.isShown());

        view.click(u"Polski"_s);
        QVERIFY(view.find(u"English"_s));
        QCOMPARE(m_preferences->values.value(u"prefered_language"_s), u"pl"_s);

        // The language also changes if it can't be stored.
        m_preferences->failing = true;
        view.click(u"English"_s);
        QVERIFY(view.find(u"Polski"_s));
    }

private:
    std::shared_ptr<MemoryPreferencesStore> m_preferences
        = std::make_shared<MemoryPreferencesStore>();
};

QTEST_MAIN(LanguageTest)
#include "language_test.moc"
