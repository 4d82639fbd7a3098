#include "core/ui/validation/validation.h"
#include "core/ui/validation/validators.h"

#include <QTest>

using namespace Qt::StringLiterals;
using enum FieldErrorKind;

using Errors = QList<FieldErrorKind>;

static Errors kinds(const ValidationResult& result)
{
    Errors found;
    if (const auto* errors = std::get_if<ValidationErrors>(&result)) {
        for (const FieldError& error : errors->list())
            found.append(error.kind);
    }
    return found;
}

static QString letters(int count)
{
    return QString(count, u'a');
}

class ValidationTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void textsAreValidated_data()
    {
        QTest::addColumn<Validator<QString>>("validator");
        QTest::addColumn<QString>("text");
        QTest::addColumn<Errors>("errors");

        const auto row = [](const Validator<QString>& validator, const QString& text,
                             const Errors& errors = {}) {
            QTest::addRow("%s", qPrintable(text.left(40))) << validator << text << errors;
        };
        row(FirstNameValidator(), u"a"_s, {firstNameTooShort});
        row(FirstNameValidator(), u"  a  "_s);
        row(FirstNameValidator(), letters(30));
        row(FirstNameValidator(), letters(31), {firstNameTooLong});
        row(FirstNameValidator(), u"   "_s, {required});
        row(JobTitleValidator(), {});
        row(JobTitleValidator(), letters(100));
        row(JobTitleValidator(), letters(101), {jobTitleTooLong});

        row(PasswordValidator(), u"abc"_s, {passwordTooShort, passwordTooFewKinds});
        row(PasswordValidator(), letters(8), {passwordTooFewKinds});
        row(PasswordValidator(), u"abcdefg1"_s);
        row(PasswordValidator(), u"12345678."_s);
        row(PasswordValidator(), u"ąęłóśćżź1"_s, {passwordTooFewKinds});
        row(PasswordValidator(), letters(32) + u'1', {passwordTooLong});
        row(MatchValueValidator{u"abc1"_s}, u"abc1"_s);
        row(MatchValueValidator{u"abc1"_s}, u"abc1 "_s, {passwordsDiffer});

        row(CallingCodeValidator(), u"+48"_s);
        row(CallingCodeValidator(), u"+"_s, {invalidPhone});
        row(CallingCodeValidator(), u"+4812"_s, {invalidPhone});
        row(PhoneDigitsValidator(), u"123"_s, {invalidPhone});
        row(PhoneDigitsValidator(), u"1234"_s);
        row(PhoneDigitsValidator(), u"1234\n"_s, {invalidPhone});
        row(PhoneDigitsValidator(), u"123456789012345"_s);
        row(PhoneDigitsValidator(), u"1234567890123456"_s, {invalidPhone});
        row(PhoneNumberValidator(), u"+123456789"_s);
        row(PhoneNumberValidator(), u"+12345678"_s, {invalidPhone});
        row(PhoneNumberValidator(), u"1234567890"_s, {invalidPhone});

        row(WebsiteValidator(), u"orvo"_s);
        row(WebsiteValidator(), u"https://orvo.example/zażółć gęślą?a=%20"_s);
        row(WebsiteValidator(), u"https://orvo.example/%2"_s, {invalidWebsite});
        row(WebsiteValidator(), u"https://orvo.example:port/"_s, {invalidWebsite});
        row(WebsiteValidator(), u"https://[::1/"_s, {invalidWebsite});

        const PastDateValidator pastDate{QDate(2026, 3, 2)};
        row(pastDate, u"01/01/2000"_s);
        row(pastDate, u"02/03/2026"_s);
        row(pastDate, u"03/03/2026"_s, {futureDate});
        row(pastDate, u"01/2000"_s, {invalidDate});
        row(pastDate, u"1/1/2000"_s, {invalidDate});
        row(pastDate, u"01/01/2000/"_s, {invalidDate});
        row(pastDate, u"aa/bb/cccc"_s, {invalidDate});
        row(pastDate, u"31/02/2023"_s, {invalidDate});

        row(NonEmptyValidator(), u" "_s);
        row(RequiredTextValidator(), u" "_s, {required});
        const RuleValidator city{AllowedValueRule{QStringList{u"Łódź"_s, u"Gdańsk"_s}}};
        row(city, u"Łódź"_s);
        row(city, u"Lodz"_s, {notInList});
    }

    void textsAreValidated()
    {
        QFETCH(Validator<QString>, validator);
        QFETCH(QString, text);
        QFETCH(Errors, errors);
        QCOMPARE(kinds(validator(text)), errors);
    }

    void emailAddressesAreValidated_data()
    {
        QTest::addColumn<QString>("address");
        QTest::addColumn<Errors>("errors");

        const auto row = [](const QString& address, const Errors& errors = {}) {
            QTest::addRow("%s", qPrintable(address)) << address << errors;
        };
        for (const QString& address : {u"a@b.pl"_s, u"first.last+tag@mail.orvo.example"_s,
                 u"\"a b\\\"@c\"@b.pl"_s, u"a@[127.0.0.1]"_s, u"a@[IPv6:::1]"_s, u"a@1.2b"_s})
            row(address);
        for (const QString& address : {u"a"_s, u"a@b"_s, u"@b.pl"_s, u".a@b.pl"_s, u"a..b@b.pl"_s,
                 u"a b@b.pl"_s, u"a@b..pl"_s, u"a@-b.pl"_s, u"a@b-.pl"_s, u"a@b.12"_s, u"ą@b.pl"_s,
                 u"a@ą.pl"_s, u"a@b.pl\n"_s, u"a@b.pl "_s, u"a@[256.0.0.1]"_s, u"a@[127.1]"_s,
                 u"a@[ipv6:::1%lo]"_s, u"a@[ipv6:1]"_s})
            row(address, {invalidEmail});
        row(letters(60) + u"@b.pl"_s, {emailTooLong});
        row(letters(65), {emailTooLong, invalidEmail});
        row(letters(65) + u"@b.pl"_s, {emailTooLong, invalidEmail});
    }

    void emailAddressesAreValidated()
    {
        QFETCH(QString, address);
        QFETCH(Errors, errors);
        QCOMPARE(kinds(EmailAddressValidator()(address)), errors);
    }

    void aPhoneNumberMayRepeatItsCallingCode()
    {
        for (const QString& number : {u"601234567"_s, u"+48601234567"_s, u"0048601234567"_s})
            QCOMPARE(withoutCallingCode(number, u"+48"_s), u"601234567"_s);
        // 48 is also the area code of Radom.
        QCOMPARE(withoutCallingCode(u"486012345"_s, u"+48"_s), u"486012345"_s);
        QCOMPARE(withoutCallingCode(u"004930123456"_s, u"+48"_s), u"+4930123456"_s);
        QCOMPARE(withoutCallingCode(u"+48601"_s, u"+"_s), u"+48601"_s);
    }

    void anEmptyValueFailsOnlyWhereItIsRequired()
    {
        const auto text = InputValue<QString>::required();
        QVERIFY(!hasInputErrors(text));
        QCOMPARE(inputErrors(validateInputWith(text)), QList<FieldError>{required});
        const auto optional = validateInput(InputValue<QString>::optional(), NonEmptyValidator());
        QVERIFY(std::holds_alternative<ValidationPassed>(optional.validationResult));
        const auto blank = InputValue<QString>::optional(u"  "_s);
        QCOMPARE(inputErrors(validateInput(blank, LoginValidator())), QList<FieldError>{required});

        const RuleValidator offered{AllowedValueRule{QList{1, 2}}};
        using Choice = InputValue<std::optional<int>>;
        QVERIFY(hasInputErrors(validateRequiredInputWith(Choice::required(), offered)));
        QVERIFY(!hasInputErrors(validateRequiredInputWith(Choice::optional(), offered)));
        QVERIFY(!hasInputErrors(validateRequiredInputWith(Choice::required(2), offered)));
        QVERIFY(hasInputErrors(validateRequiredInputWith(Choice::optional(3), offered)));
        QVERIFY(hasInputErrors(requireInputValue(Choice::optional())));
    }

    void allValidatorsRunAndEachErrorCountsOnce()
    {
        const auto input = InputValue<QString>::required(u" "_s);
        const auto checked = validateInputWith(
            input, {LoginValidator(), WebsiteValidator(), MatchValueValidator{u"x"_s}});
        QCOMPARE(inputErrors(checked), QList<FieldError>{required});
        QCOMPARE(checked.edited(u"a"_s), input.edited(u"a"_s));
        QVERIFY(
            ValidationErrors({required, invalidData}) == ValidationErrors({invalidData, required}));
    }

    void aConsentMustBeGiven()
    {
        const auto consent = InputValue<bool>::required();
        QCOMPARE(inputErrors(validateConsentInput(consent)), QList<FieldError>{consentRequired});
        QVERIFY(!hasInputErrors(validateConsentInput(consent.edited(true))));
    }
};

QTEST_GUILESS_MAIN(ValidationTest)
#include "validation_test.moc"
