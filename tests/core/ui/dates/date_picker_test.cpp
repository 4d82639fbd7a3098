#include "core/di/service_container.h"
#include "core/ui/dates/calendar_days.h"
#include "fakes/fake_clock.h"
#include "polish_texts.h"
#include "view_under_test.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

class DatePickerTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        services().registerLazySingleton<Clock>([this](ServiceContainer&) { return m_clock; });
    }

    void init()
    {
        QTest::failOnWarning(QRegularExpression(u"."_s));
        open();
    }

    void cleanup() { m_view.reset(); }

    void theKeyboardChoosesADay_data()
    {
        QTest::addColumn<QList<Qt::Key>>("keys");
        QTest::addColumn<QString>("chosen");
        QTest::newRow("as it opens") << QList<Qt::Key>() << u"2024-05-31"_s;
        QTest::newRow("in the next month") << QList{Qt::Key_Right} << u"2024-06-01"_s;
        QTest::newRow("a week back") << QList{Qt::Key_Up} << u"2024-05-24"_s;
        QTest::newRow("none after the last")
            << QList{Qt::Key_Down, Qt::Key_Down} << u"2024-06-10"_s;
        // Back over the arrow buttons to the calendar's title, which opens the years.
        QTest::newRow("in another year") << QList{Qt::Key_Backtab, Qt::Key_Backtab, Qt::Key_Backtab,
            Qt::Key_Return, Qt::Key_Up, Qt::Key_Return, Qt::Key_Left}
                                         << u"2021-05-30"_s;
    }

    void theKeyboardChoosesADay()
    {
        QFETCH(QList<Qt::Key>, keys);
        for (const Qt::Key key : keys + QList{Qt::Key_Space, Qt::Key_Tab, Qt::Key_Tab})
            press(key);
        press(Qt::Key_Return);
        QTRY_VERIFY(!m_view->isPopupOpen());
        QTEST(chosen(), "chosen");
    }

    void onlyConfirmingSelectsADay()
    {
        clickInPopup(u"15"_s);
        clickInPopup(u"Cancel"_s);
        QTRY_VERIFY(!m_view->isPopupOpen());
        QCOMPARE(chosen(), QString());
    }

    void anotherYearKeepsTheDay()
    {
        m_view->root()->setProperty("chosen", u"1984-05-17"_s);
        m_view->root()->setProperty("first", u"1920-01-01"_s);
        clickInPopup(u"Cancel"_s);
        QTRY_VERIFY(!m_view->isPopupOpen());
        m_view->click(u"Choose"_s);
        QTRY_VERIFY(m_view->findInPopup(u"May 1984"_s));
        clickInPopup(u"Next month"_s); // doesn't change the selected day
        QTRY_VERIFY(m_view->findInPopup(u"June 1984"_s));
        clickInPopup(u"Previous month"_s);
        QTRY_VERIFY(m_view->findInPopup(u"May 1984"_s));
        clickInPopup(u"May 1984"_s);

        const auto place = [this](const QString& text) {
            const QQuickItem* item = m_view->findInPopup(text);
            return item ? item->mapToScene({}).y() : -1;
        };
        QTRY_VERIFY(place(u"1984"_s) > place(u"May 1984"_s));
        QVERIFY(place(u"1984"_s) < place(u"Confirm"_s));
        clickInPopup(u"1992"_s);
        clickInPopup(u"Confirm"_s);
        QTRY_VERIFY(!m_view->isPopupOpen());
        QCOMPARE(chosen(), u"1992-05-17"_s);
    }

    void monthsEndWithTheAllowedDays()
    {
        QVERIFY(button(u"Previous month"_s)->isEnabled());
        clickInPopup(u"Next month"_s);
        QTRY_VERIFY(m_view->findInPopup(u"June 2024"_s));
        QVERIFY(!button(u"Next month"_s)->isEnabled());
    }

    void polishWeeksBeginOnMonday()
    {
        const PolishTexts texts;
        m_view->retranslate();
        QTRY_VERIFY(m_view->findInPopup(u"Maj 2024"_s));
        const auto place
            = [this](const QString& text) { return m_view->findInPopup(text)->mapToScene({}).x(); };
        QTRY_VERIFY(place(u"Pn"_s) < place(u"Wt"_s));
        QVERIFY(place(u"Pn"_s) < place(u"Nd"_s));
        QVERIFY(m_view->findInPopup(u"Wybierz datę"_s));
    }

private:
    void open()
    {
        m_view = std::make_unique<ViewUnderTest>(QUrl(u"qrc:/dates/DatePickerUnderTest.qml"_s));
        QVERIFY(m_view->isShown());
        m_view->click(u"Choose"_s);
        QTRY_VERIFY(m_view->findInPopup(u"Confirm"_s));
    }

    QString chosen() const { return m_view->root()->property("chosen").toString(); }
    const QQuickItem* button(const QString& text) const { return m_view->findInPopup(text); }
    void press(Qt::Key key) { QTest::keyClick(m_view->root()->window(), key); }

    void clickInPopup(const QString& text)
    {
        const QQuickItem* item = m_view->findInPopup(text);
        QVERIFY2(item, qPrintable(text));
        const QPointF centre = item->mapToScene(item->boundingRect().center());
        QTest::mouseClick(m_view->root()->window(), Qt::LeftButton, {}, centre.toPoint());
    }

    std::shared_ptr<FakeClock> m_clock = std::make_shared<FakeClock>();
    std::unique_ptr<ViewUnderTest> m_view;
};

QTEST_MAIN(DatePickerTest)
#include "date_picker_test.moc"
