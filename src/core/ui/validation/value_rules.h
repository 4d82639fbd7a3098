#pragma once

#include <QString>

#ifndef Q_MOC_RUN
#include <algorithm>
#endif

// The rules that the validators apply to values.

enum class LengthCheck { tooShort, tooLong, ok };

// Lengths are in UTF-16 code units.
struct LengthRule {
    qsizetype minimum;
    qsizetype maximum;

    LengthCheck classify(const QString& text) const;
    bool operator()(const QString& text) const { return classify(text) == LengthCheck::ok; }
};

struct LetterRule {
    bool operator()(const QString& text) const;
};

struct DigitRule {
    bool operator()(const QString& text) const;
};

struct SpecialCharacterRule {
    bool operator()(const QString& text) const;
};

// The digits of a phone number without its calling code.
struct PhoneDigitsRule {
    bool operator()(const QString& text) const;
};

// A calling code with its plus sign.
struct CallingCodeRule {
    bool operator()(const QString& text) const;
};

// Returns a number without the calling code that stands in a field of its own. Another calling code
// is kept, so that the number is invalid.
QString withoutCallingCode(const QString& number, const QString& callingCode);

// The value must be one of the options in a form.
template <class Values>
struct AllowedValueRule {
    Values allowed;

    bool operator()(const typename Values::value_type& value) const
    {
        return std::ranges::find(allowed, value) != std::ranges::end(allowed);
    }
};

// A whole phone number: a plus sign and at least nine digits.
bool isPhoneNumber(const QString& text);
