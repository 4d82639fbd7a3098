/*
 * Derives each new password input from the one in the state: setPassword() passes the text to
 * edited(), and submit() replaces the input by the result of validateInput().
 */
#include "core/ui/forms/forms_catalogue_cubit.h"

#include "core/ui/validation/validation.h"
#include "core/ui/validation/validators.h"

FormsCatalogueCubit::FormsCatalogueCubit(QObject* parent)
    : StateHolder({}, parent)
{
}

void FormsCatalogueCubit::setPassword(const QString& text)
{
    change([&](auto& next) { next.password = next.password.edited(text); });
}

void FormsCatalogueCubit::submit()
{
    change([](auto& next) { next.password = validateInput(next.password, PasswordValidator()); });
}
