#pragma once

#include <QFlags>

// Which back ends the program is built for. It is fixed for a build.
enum class Environment {
    prod = 1,
    rc = 2,
    test = 4,
};
Q_DECLARE_FLAGS(Environments, Environment)
Q_DECLARE_OPERATORS_FOR_FLAGS(Environments)

// Of the environment that the composition root registered; false before that.
bool isTest();
bool isRc();
bool isNonProd();
