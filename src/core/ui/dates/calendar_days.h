#pragma once

#include <QtQml/qqmlregistration.h>

#include <QObject>

// Days of the calendar as texts, "2024-05-31": unlike the dates of views they have no time zone,
// and they compare by time. Months are counted from the year 0.
class CalendarDays : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    using QObject::QObject;

    // A day beside the month belongs to one before or after.
    Q_INVOKABLE static QString dayOf(int month, int day);
    Q_INVOKABLE static int monthOf(const QString& day);
    Q_INVOKABLE static int dayOfMonth(const QString& day);
    // The same day of another month, or its last one.
    Q_INVOKABLE static QString inMonth(const QString& day, int month);
    Q_INVOKABLE static QString within(
        const QString& day, const QString& first, const QString& last);

    // "31/05/2024"; empty without a day.
    Q_INVOKABLE static QString shortDate(const QString& day);
    // "May 2024" and "Friday, 31 May 2024".
    Q_INVOKABLE static QString monthTitle(int month, const QString& language);
    Q_INVOKABLE static QString fullDate(const QString& day, const QString& language);
};
