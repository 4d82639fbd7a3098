#pragma once

#include "core/ui/validation/field_error.h"

#include <QList>

#ifndef Q_MOC_RUN
#include <algorithm>
#include <variant>
#endif

// The value was edited since the last validation, or was never validated.
struct ValidationUnchecked {
    bool operator==(const ValidationUnchecked&) const = default;
};

struct ValidationPassed {
    bool operator==(const ValidationPassed&) const = default;
};

// The errors in the order in which they were found, without duplicates. A field shows the first
// one.
class ValidationErrors {
public:
    ValidationErrors(std::initializer_list<FieldError> errors = {})
    {
        for (const FieldError& error : errors)
            add(error);
    }

    void add(const FieldError& error)
    {
        if (!m_errors.contains(error))
            m_errors.append(error);
    }

    void add(const ValidationErrors& others)
    {
        for (const FieldError& error : others.m_errors)
            add(error);
    }

    const QList<FieldError>& list() const { return m_errors; }

    bool operator==(const ValidationErrors& other) const
    {
        return std::ranges::is_permutation(m_errors, other.m_errors);
    }

private:
    QList<FieldError> m_errors;
};

using ValidationResult = std::variant<ValidationUnchecked, ValidationPassed, ValidationErrors>;

inline ValidationResult resultOf(const ValidationErrors& errors)
{
    if (errors.list().isEmpty())
        return ValidationPassed();
    return errors;
}
