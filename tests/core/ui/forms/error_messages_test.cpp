#include "core/ui/forms/error_messages.h"
#include "polish_texts.h"

#include <QMetaEnum>
#include <QTest>

using namespace Qt::StringLiterals;

namespace {
struct FailureWithText : AppFailure {
    std::optional<QString> message() const override { return u"The cake is eaten"_s; }
};
struct FailureWithEmptyText : AppFailure {
    std::optional<QString> message() const override { return QString(); }
};
}

class ErrorMessagesTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void everyFieldErrorHasAText()
    {
        QSet<QString> english;
        const auto kinds = QMetaEnum::fromType<FieldErrorKind>();
        for (int i = 0; i < kinds.keyCount(); ++i)
            english.insert(errorMessageFor(FieldErrorKind(kinds.value(i))));
        QVERIFY(!english.contains(QString()));
        QCOMPARE(english.size(),
            kinds.keyCount() - 1); // the two kinds of invalid dates have the same text

        const PolishTexts polish;
        for (int i = 0; i < kinds.keyCount(); ++i)
            QVERIFY(!english.contains(errorMessageFor(FieldErrorKind(kinds.value(i)))));
        QCOMPARE(errorMessageFor(FieldErrorKind::passwordTooShort), u"Hasło jest za krótkie"_s);
        QCOMPARE(errorMessageFor(FieldErrorKind::invalidPhone), u"Nieprawidłowy numer telefonu"_s);
        QCOMPARE(errorMessageFor(FieldErrorKind::invalidData), u"Nieprawidłowe dane"_s);
    }

    void anInvalidCodeTellsWhetherANewOneIsNeeded()
    {
        using enum FieldErrorKind;
        QCOMPARE(errorMessageFor(FieldError(invalidCode, 0)),
            u"Invalid code. Generate the code again"_s);
        QCOMPARE(errorMessageFor(FieldError(invalidCode, 2)), u"Invalid code"_s);
        QCOMPARE(errorMessageFor(FieldError(invalidCode)), u"Invalid code"_s);
    }

    void aFailureIsShownWithItsText()
    {
        const auto shown = [](const ShownFailure& failure) {
            const QString message
                = FailureWording::messageFor(QVariant::fromValue(failure)).toString();
            return failure.isShown() ? message : u"not shown"_s + message;
        };
        QCOMPARE(shown(FailureWithText()), u"The cake is eaten"_s);
        QCOMPARE(shown(NoReplyFailure()), u"Unknown error"_s);
        QCOMPARE(shown(FailureWithEmptyText()), u"not shown"_s);
        QCOMPARE(shown({}), u"not shown"_s);
    }
};

QTEST_GUILESS_MAIN(ErrorMessagesTest)
#include "error_messages_test.moc"
