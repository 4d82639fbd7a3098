#pragma once

#include <QtQml/qqmlregistration.h>

#include <QObject>

// Calendar days as texts such as "2024-05-31". Unlike JavaScript's dates, they have no time zone.
// Comparing two texts compares the days. A month is a number: the months since January of year 0.
class CalendarDays : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    using QObject::QObject;

    // If `day` is outside the month, returns a day of an earlier or later month.
    Q_INVOKABLE static QString dayOf(int month, int day);
    Q_INVOKABLE static int monthOf(const QString& day);
    Q_INVOKABLE static int dayOfMonth(const QString& day);
    // The same day in another month, or the last day of that month if it is shorter.
    Q_INVOKABLE static QString inMonth(const QString& day, int month);
    Q_INVOKABLE static QString within(
        const QString& day, const QString& first, const QString& last);

    // "31/05/2024", or an empty text if `day` is empty.
    Q_INVOKABLE static QString shortDate(const QString& day);
    // "May 2024" and "Friday, 31 May 2024".
    Q_INVOKABLE static QString monthTitle(int month, const QString& language);
    Q_INVOKABLE static QString fullDate(const QString& day, const QString& language);
};
