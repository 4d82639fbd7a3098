#include "core/di/service_container.h"
#include "core/ui/dates/date_labels.h"
#include "fakes/fake_clock.h"
#include "polish_texts.h"
#include "view_under_test.h"

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

class DateLabelsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        services().registerLazySingleton<Clock>([this](ServiceContainer&) { return m_clock; });
    }

    void aDateIsShownRelativeToToday_data()
    {
        QTest::addColumn<QString>("date");
        QTest::addColumn<QString>("now");
        QTest::addColumn<QString>("english");
        QTest::addColumn<QString>("polish");

        const auto row
            = [](const char* date, const char* now, const QString& english, const QString& polish) {
                  QTest::addRow("%s", date)
                      << QString::fromLatin1(date) << QString::fromLatin1(now) << english << polish;
              };
        const char* now = "2026-03-01T12:30"; // a Sunday
        row("2026-03-01T00:00", now, u"Today 00:00"_s, u"Dzisiaj 00:00"_s);
        row("2026-02-28T23:59", now, u"Yesterday 23:59"_s, u"Wczoraj 23:59"_s);
        row("2026-02-23T07:05", now, u"Monday 07:05"_s, u"Poniedziałek 07:05"_s);
        row("2026-02-22T00:01", now, u"Sunday 00:01"_s, u"Niedziela 00:01"_s);
        row("2026-02-22T00:00", now, u"22 Feb 00:00"_s, u"22 lut 00:00"_s);
        row("2026-03-02T08:00", now, u"Monday 08:00"_s, u"Poniedziałek 08:00"_s);
        row("2025-12-31T14:05", now, u"31 Dec 2025 14:05"_s, u"31 gru 2025 14:05"_s);
        row("2025-12-31T14:06", "2026-01-02T09:00", u"Wednesday 14:06"_s, u"Środa 14:06"_s);
    }

    void aDateIsShownRelativeToToday()
    {
        QFETCH(QString, date);
        QFETCH(QString, now);
        QFETCH(QString, english);
        QFETCH(QString, polish);
        const auto label = [&](const QString& language) {
            return DateLabels::relativeDayAndTime(QDateTime::fromString(date, Qt::ISODate),
                QDateTime::fromString(now, Qt::ISODate), language);
        };
        QCOMPARE(label(u"en"_s), english);
        const PolishTexts texts;
        QCOMPARE(label(u"pl"_s), polish);
    }

    void shortNamesOfDaysAndMonths()
    {
        QCOMPARE(DateLabels::shortWeekdayName(u"0"_s), u"Su"_s);
        QCOMPARE(DateLabels::shortWeekdayName(u"7"_s), u"Unknown"_s);
        QCOMPARE(DateLabels::shortMonthName(u"-1"_s), u"Unknown"_s);
        const PolishTexts polish;
        QCOMPARE(DateLabels::shortWeekdayName(u"3"_s), u"Śr"_s);
        QCOMPARE(DateLabels::shortMonthName(u"9"_s), u"paź"_s);
        QCOMPARE(DateLabels::shortMonthName(u"12"_s), u"Unknown"_s);
    }

    void todayBecomesYesterdayAtMidnight()
    {
        const QDateTime date(m_clock->now().date(), QTime(14, 5));
        ViewUnderTest view(QUrl(u"qrc:/qt/qml/Orvo/Ui/LiveDateLabel.qml"_s), {{u"date"_s, date}});
        QVERIFY(view.isShown());
        QVERIFY(view.find(u"Today 14:05"_s));
        m_clock->advance(15h - 1ms);
        QVERIFY(view.find(u"Today 14:05"_s));
        m_clock->advance(1ms);
        QVERIFY(view.find(u"Yesterday 14:05"_s));
        m_clock->advance(24h);
        QVERIFY(view.find(u"Monday 14:05"_s));

        const PolishTexts polish;
        view.retranslate();
        QVERIFY(view.find(u"Poniedziałek 14:05"_s));
    }

    // Timers stop while the computer sleeps.
    void todayBecomesYesterdayWhileTheComputerSleeps()
    {
        const QDateTime date(m_clock->now().date(), QTime(14, 5));
        ViewUnderTest view(QUrl(u"qrc:/qt/qml/Orvo/Ui/LiveDateLabel.qml"_s), {{u"date"_s, date}});
        QVERIFY(view.isShown());
        QVERIFY(view.find(u"Today 14:05"_s));
        m_clock->sleep(24h);
        m_clock->advance(1min);
        QVERIFY(view.find(u"Yesterday 14:05"_s));
    }

    void timesFollowTheTimeZone()
    {
        qputenv("TZ", "Europe/Warsaw");
        const QDateTime now = m_clock->now();
        const QDateTime date = QDateTime(now.date(), QTime(14, 5)).toUTC();
        ViewUnderTest view(QUrl(u"qrc:/qt/qml/Orvo/Ui/LiveDateLabel.qml"_s), {{u"date"_s, date}});
        QVERIFY(view.isShown());
        QVERIFY(view.find(u"Today 14:05"_s));
        qputenv("TZ", "Europe/London");
        m_clock->advance(1min);
        QVERIFY(view.find(u"Today 13:05"_s));
        qunsetenv("TZ");
    }

private:
    std::shared_ptr<FakeClock> m_clock = std::make_shared<FakeClock>();
};

QTEST_MAIN(DateLabelsTest)
#include "date_labels_test.moc"
