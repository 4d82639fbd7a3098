#pragma once

#include "core/api/api_result.h"

#include <QtQml/qqmlregistration.h>

#include <QObject>

// The failure in a view's state. Empty by default.
class ShownFailure {
    Q_GADGET
    QML_VALUE_TYPE(shownFailure)
    Q_PROPERTY(bool isShown READ isShown)

public:
    ShownFailure() = default;

    template <std::convertible_to<std::optional<ApiFailure>> Failure>
    ShownFailure(Failure failure)
        : m_failure(std::move(failure))
    {
    }

    // Returns the failure in `result`, or an empty ShownFailure after a success.
    template <class T>
    static ShownFailure of(const ApiResult<T>& result)
    {
        return result ? ShownFailure() : ShownFailure(result.error());
    }

    const std::optional<ApiFailure>& failure() const { return m_failure; }

    // The failure if it has this type, otherwise null.
    template <std::derived_from<AppFailure> Kind>
    const Kind* as() const
    {
        return m_failure ? m_failure->as<Kind>() : nullptr;
    }

    template <std::derived_from<AppFailure> Failure>
    bool is(typename Failure::Kind kind) const
    {
        return m_failure && m_failure->is<Failure>(kind);
    }

    // Whether the failure has a text for the user, see ErrorMessages.
    bool isShown() const { return m_failure && m_failure->error->message() != QString(); }

    bool operator==(const ShownFailure&) const = default;

private:
    std::optional<ApiFailure> m_failure;
};
