#pragma once

#include "core/async/clock.h"

#include <QtQml/qqmlregistration.h>

#include <QObject>

// Texts for dates and times, in local time.
class DateLabels : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    // The start of the current day. Changes at midnight and with the time zone.
    Q_PROPERTY(QDateTime today READ today NOTIFY todayChanged)
    // The current day as a text, see CalendarDays.
    Q_PROPERTY(QString calendarDay READ calendarDay NOTIFY todayChanged)

public:
    explicit DateLabels(QObject* parent = nullptr);

    QDateTime today() const { return m_today; }
    QString calendarDay() const { return m_today.date().toString(Qt::ISODate); }

    // "Today", "Yesterday", the weekday within the last week, or otherwise the date, with the year
    // unless it is the current one. The time always follows.
    Q_INVOKABLE static QString relativeDayAndTime(
        const QDateTime& time, const QDateTime& now, const QString& language);

    // "Today", "Yesterday" or a date such as "31.12.2026".
    Q_INVOKABLE static QString day(const QDateTime& date, const QDateTime& now);

    Q_INVOKABLE static QString formatTimeOfDay(const QDateTime& date);
    Q_INVOKABLE static bool isSameDay(const QDateTime& first, const QDateTime& second);

    // Index "0" is Sunday or January. Returns "Unknown" for an invalid index.
    Q_INVOKABLE static QString shortWeekdayName(const QString& index);
    Q_INVOKABLE static QString shortMonthName(const QString& index);

Q_SIGNALS:
    void todayChanged();

private:
    void updateToday();

    std::shared_ptr<Clock> m_clock;
    QDateTime m_today;
    Subscription m_nextCheck;
};

QString capitalizeFirst(const QString& text);
