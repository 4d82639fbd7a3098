/*
 * Converts between ISO day texts and month numbers by way of QDate, so that month lengths and leap
 * years need no code here. No state is kept.
 */
#include "core/ui/dates/calendar_days.h"

#include "core/ui/dates/date_labels.h"

#include <QLocale>

#include <algorithm>

using namespace Qt::StringLiterals;

static QDate dateOf(const QString& day)
{
    return QDate::fromString(day, Qt::ISODate);
}

static QDate firstDayOf(int month)
{
    // May 2024 is 2024 * 12 + 4 = 24292. Dividing by 12 gives the year 2024, and the remainder 4
    // gives month 5.
    return {month / 12, month % 12 + 1, 1};
}

QString CalendarDays::dayOf(int month, int day)
{
    // Adding days instead of constructing the date allows any day number: for May 2024, 0 gives
    // "2024-04-30" and 32 gives "2024-06-01".
    return firstDayOf(month).addDays(day - 1).toString(Qt::ISODate);
}

int CalendarDays::monthOf(const QString& day)
{
    const QDate date = dateOf(day);
    return date.year() * 12 + date.month() - 1;
}

int CalendarDays::dayOfMonth(const QString& day)
{
    return dateOf(day).day();
}

QString CalendarDays::inMonth(const QString& day, int month)
{
    return dateOf(day).addMonths(month - monthOf(day)).toString(Qt::ISODate);
}

QString CalendarDays::within(const QString& day, const QString& first, const QString& last)
{
    // Compares plain texts, which works for ISO dates with four-digit years. `first` must not be
    // after `last`.
    return std::clamp(day, first, last);
}

QString CalendarDays::shortDate(const QString& day)
{
    return dateOf(day).toString(u"dd/MM/yyyy"_s);
}

QString CalendarDays::monthTitle(int month, const QString& language)
{
    const QString name = QLocale(language).standaloneMonthName(month % 12 + 1);
    return capitalizeFirst(name) + u' ' + QString::number(month / 12);
}

QString CalendarDays::fullDate(const QString& day, const QString& language)
{
    return QLocale(language).toString(dateOf(day), u"dddd, d MMMM yyyy"_s);
}
