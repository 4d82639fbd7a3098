/*
 * Turns whole days into points in time: the last day counts up to 23:59:59.
 */
#include "feature/conversations/domain/search/conversation_filter.h"

HistoryTimespan DateRangeTimespan::toHistoryTimespan() const
{
    HistoryTimespan timespan;
    if (from)
        timespan.begin = from->startOfDay();
    if (to)
        timespan.end = QDateTime(*to, QTime(23, 59, 59));
    return timespan;
}
