/*
 * Yes-or-no rules about texts, without error codes, which the validators add. Digits and letters
 * mean ASCII here. Lengths count UTF-16 units, so many an emoji counts as 2. The phone rules
 * expect a text without spaces or separators.
 */
#include "core/ui/validation/value_rules.h"

using namespace Qt::StringLiterals;

static bool isAsciiDigit(QChar character)
{
    // QChar::isDigit would let digits of other scripts pass.
    return character >= u'0' && character <= u'9';
}

static bool isAsciiLetter(QChar character)
{
    return (character >= u'a' && character <= u'z') || (character >= u'A' && character <= u'Z');
}

static bool areDigits(QStringView text, LengthRule length)
{
    return text.size() >= length.minimum && text.size() <= length.maximum
        && std::ranges::all_of(text, isAsciiDigit);
}

LengthCheck LengthRule::classify(const QString& text) const
{
    if (text.size() < minimum)
        return LengthCheck::tooShort;
    return text.size() > maximum ? LengthCheck::tooLong : LengthCheck::ok;
}

bool LetterRule::operator()(const QString& text) const
{
    return std::ranges::any_of(text, isAsciiLetter);
}

bool DigitRule::operator()(const QString& text) const
{
    return std::ranges::any_of(text, isAsciiDigit);
}

bool SpecialCharacterRule::operator()(const QString& text) const
{
    static constexpr QStringView special = uR"(!@#$%^&*()_+={}|:"<>?[]\;',./-)";
    return std::ranges::any_of(text, [](QChar character) { return special.contains(character); });
}

bool PhoneDigitsRule::operator()(const QString& text) const
{
    return areDigits(text, {4, 15});
}

bool CallingCodeRule::operator()(const QString& text) const
{
    return text.startsWith(u'+') && areDigits(QStringView(text).mid(1), {1, 3});
}

QString withoutCallingCode(const QString& number, const QString& callingCode)
{
    // 0049301234 with the code +49 becomes +49301234 and then 301234. If the code doesn't match,
    // the leading 00 is still replaced.
    const QString whole = number.startsWith(u"00") ? u'+' + number.mid(2) : number;
    // A code that isn't well formed, such as a bare +, removes nothing.
    const bool isRepeated = CallingCodeRule()(callingCode) && whole.startsWith(callingCode);
    return isRepeated ? whole.mid(callingCode.size()) : whole;
}

bool isPhoneNumber(const QString& text)
{
    // The digits are one character shorter than the text, so the upper limit can't be exceeded and
    // the 9 decides: +12345678 fails.
    return text.startsWith(u'+') && areDigits(QStringView(text).mid(1), {9, text.size()});
}
