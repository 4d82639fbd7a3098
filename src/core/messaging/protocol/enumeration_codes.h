#pragma once

#include "core/messaging/protocol/enumerations.h"

#include <QMetaEnum>

#ifndef Q_MOC_RUN
#include <optional>
#include <utility>
#include <vector>
#endif

// Returns all values of an enumeration, in the order of their declaration.
template <class E>
const std::vector<E>& valuesOf()
{
    static const std::vector<E> values = [] {
        const auto names = QMetaEnum::fromType<E>();
        std::vector<E> found;
        found.reserve(names.keyCount());
        for (int i = 0; i < names.keyCount(); ++i)
            found.push_back(E(names.value(i)));
        return found;
    }();
    return values;
}

template <class E>
std::optional<E> fromCode(quint32 code)
{
    for (const E value : valuesOf<E>()) {
        if (std::to_underlying(value) == code)
            return value;
    }
    return std::nullopt;
}

// These four enumerations have a value for unknown codes.

inline QVServerMessageType serverMessageType(quint32 code)
{
    return fromCode<QVServerMessageType>(code).value_or(QVServerMessageType::unknown);
}

inline QVLoginFailureReason loginFailureReason(quint32 code)
{
    return fromCode<QVLoginFailureReason>(code).value_or(QVLoginFailureReason::loginFailedUnknown);
}

inline ServerErrorType serverErrorType(quint32 code)
{
    return fromCode<ServerErrorType>(code).value_or(ServerErrorType::unknown);
}

inline ConferenceFailureReason conferenceFailureReason(quint32 code)
{
    return fromCode<ConferenceFailureReason>(code).value_or(ConferenceFailureReason::unknown);
}

// Returns the value's name for logs, such as "QVServerMessageType.messageTypeSrvWelcome".
template <class E>
QString enumText(E value)
{
    const auto names = QMetaEnum::fromType<E>();
    return QLatin1StringView(names.enumName()) + u'.'
        + QLatin1StringView(names.valueToKey(int(value)));
}
