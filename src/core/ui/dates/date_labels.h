#pragma once

#include "core/async/clock.h"

#include <QtQml/qqmlregistration.h>

#include <QObject>

// Texts for when something happened, in local time.
class DateLabels : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    // The start of this day. Changes at midnight, and with the time zone.
    Q_PROPERTY(QDateTime today READ today NOTIFY todayChanged)
    // The same as CalendarDays has it.
    Q_PROPERTY(QString calendarDay READ calendarDay NOTIFY todayChanged)

public:
    explicit DateLabels(QObject* parent = nullptr);

    QDateTime today() const { return m_today; }
    QString calendarDay() const { return m_today.date().toString(Qt::ISODate); }

    // Today and yesterday by name, the last week by weekday, otherwise the day and month, with the
    // year unless it is this one. Each with the time.
    Q_INVOKABLE static QString relativeDayAndTime(
        const QDateTime& time, const QDateTime& now, const QString& language);

    // Today and yesterday by name, otherwise "31.12.2026".
    Q_INVOKABLE static QString day(const QDateTime& date, const QDateTime& now);

    Q_INVOKABLE static QString formatTimeOfDay(const QDateTime& date);
    Q_INVOKABLE static bool isSameDay(const QDateTime& first, const QDateTime& second);

    // "0" is Sunday, and "0" is January; "Unknown" beyond "6" and "11".
    Q_INVOKABLE static QString shortWeekdayName(const QString& index);
    Q_INVOKABLE static QString shortMonthName(const QString& index);

Q_SIGNALS:
    void todayChanged();

private:
    void followTheDay();

    std::shared_ptr<Clock> m_clock;
    QDateTime m_today;
    Subscription m_nextLook;
};

QString capitalizeFirst(const QString& text);
