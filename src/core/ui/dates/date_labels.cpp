/*
 * Keeps the current day up to date and turns times into short labels. The constructor starts a
 * chain of checks in which updateToday() schedules its own next call, and a change of the
 * application's state triggers an extra one. Observers are notified only if the start of the day
 * has really changed. The label functions are static and take `now` as an argument, so they don't
 * depend on that state.
 */
#include "core/ui/dates/date_labels.h"

#include "core/di/service_container.h"

#include <QGuiApplication>
#include <QLocale>

#include <span>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

DateLabels::DateLabels(QObject* parent)
    : QObject(parent)
    , m_clock(services().resolve<Clock>())
{
    updateToday();
    connect(qGuiApp, &QGuiApplication::applicationStateChanged, this, &DateLabels::updateToday);
}

// Also checks the date every minute, because timers stop while the computer sleeps and the time
// zone can change at any time.
void DateLabels::updateToday()
{
    const QDateTime now = m_clock->now();
    const QDateTime tomorrow = now.date().addDays(1).startOfDay();
    // Waits a minute or until midnight, whichever comes first: at 23:59:30 the next check follows
    // after 30 seconds.
    m_nextCheck = m_clock->after(
        std::min<std::chrono::milliseconds>(1min, std::chrono::milliseconds(now.msecsTo(tomorrow))),
        [this] { updateToday(); });
    const QDateTime start = now.date().startOfDay();
    // A local time would follow a change of the time zone and still compare equal to the former
    // value. With a fixed offset, midnight at +01:00 and midnight at +02:00 are different moments,
    // so the change is noticed.
    const QDateTime today = start.toOffsetFromUtc(start.offsetFromUtc());
    if (today == m_today)
        return;
    m_today = today;
    Q_EMIT todayChanged();
}

QString DateLabels::relativeDayAndTime(
    const QDateTime& time, const QDateTime& now, const QString& language)
{
    const QDateTime date = time.toLocalTime();
    const QLocale locale(language);
    const QString timeOfDay = formatTimeOfDay(date);
    if (isSameDay(date, now))
        return tr("Today") + u' ' + timeOfDay;
    if (isSameDay(date, now.addDays(-1)))
        return tr("Yesterday") + u' ' + timeOfDay;
    // Today and yesterday are also later than this limit, so they must be handled before it.
    if (date > now.date().addDays(-7).startOfDay())
        return capitalizeFirst(locale.toString(date.date(), u"dddd"_s)) + u' ' + timeOfDay;
    const bool isThisYear = date.date().year() == now.date().year();
    return locale.toString(date.date(), isThisYear ? u"d MMM"_s : u"d MMM yyyy"_s) + u' '
        + timeOfDay;
}

QString DateLabels::day(const QDateTime& date, const QDateTime& now)
{
    if (isSameDay(date, now))
        return tr("Today");
    return isSameDay(date, now.addDays(-1)) ? tr("Yesterday")
                                            : date.toLocalTime().toString(u"dd.MM.yyyy"_s);
}

QString DateLabels::formatTimeOfDay(const QDateTime& date)
{
    return date.toLocalTime().toString(u"HH:mm"_s);
}

// Compares local dates, not the dates in the arguments' own time zones. At UTC+2, 22:30 UTC on 30
// May and 08:00 UTC on 31 May are the same day.
bool DateLabels::isSameDay(const QDateTime& first, const QDateTime& second)
{
    return first.toLocalTime().date() == second.toLocalTime().date();
}

QString capitalizeFirst(const QString& text)
{
    return text.left(1).toUpper() + text.mid(1);
}

// Negative numbers, empty texts and other non-numbers fail the conversion, and the size check
// catches the rest, such as "12" for a month.
static QString nameAt(const QString& index, std::span<const char* const> names)
{
    bool isNumber = false;
    const uint position = index.toUInt(&isNumber);
    return DateLabels::tr(isNumber && position < names.size() ? names[position] : "Unknown");
}

QString DateLabels::shortWeekdayName(const QString& index)
{
    // Holds the source texts. The macro only marks them for translators, and nameAt() translates
    // the chosen one at each call, so a static table doesn't fix the language.
    static constexpr const char* names[] = {
        QT_TRANSLATE_NOOP("DateLabels", "Su"),
        QT_TRANSLATE_NOOP("DateLabels", "Mo"),
        QT_TRANSLATE_NOOP("DateLabels", "Tu"),
        QT_TRANSLATE_NOOP("DateLabels", "We"),
        QT_TRANSLATE_NOOP("DateLabels", "Th"),
        QT_TRANSLATE_NOOP("DateLabels", "Fr"),
        QT_TRANSLATE_NOOP("DateLabels", "Sa"),
    };
    return nameAt(index, names);
}

QString DateLabels::shortMonthName(const QString& index)
{
    static constexpr const char* names[] = {
        QT_TRANSLATE_NOOP("DateLabels", "Jan"),
        QT_TRANSLATE_NOOP("DateLabels", "Feb"),
        QT_TRANSLATE_NOOP("DateLabels", "Mar"),
        QT_TRANSLATE_NOOP("DateLabels", "Apr"),
        QT_TRANSLATE_NOOP("DateLabels", "May"),
        QT_TRANSLATE_NOOP("DateLabels", "Jun"),
        QT_TRANSLATE_NOOP("DateLabels", "Jul"),
        QT_TRANSLATE_NOOP("DateLabels", "Aug"),
        QT_TRANSLATE_NOOP("DateLabels", "Sep"),
        QT_TRANSLATE_NOOP("DateLabels", "Oct"),
        QT_TRANSLATE_NOOP("DateLabels", "Nov"),
        QT_TRANSLATE_NOOP("DateLabels", "Dec"),
    };
    return nameAt(index, names);
}
