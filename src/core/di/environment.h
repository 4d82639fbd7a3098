#pragma once

#include <QFlags>

// The back ends that the program uses. Set when it is built.
enum class Environment {
    prod = 1,
    rc = 2,
    test = 4,
};
Q_DECLARE_FLAGS(Environments, Environment)
Q_DECLARE_OPERATORS_FOR_FLAGS(Environments)

// False until the composition root has set the environment.
bool isTest();
bool isRc();
bool isNonProd();
