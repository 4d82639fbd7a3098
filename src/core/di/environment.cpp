/*
 * Tells which back end the program uses by asking the service container.
 */
#include "core/di/environment.h"

#include "core/di/service_container.h"

bool isTest()
{
    return services().environment() == Environment::test;
}

bool isRc()
{
    return services().environment() == Environment::rc;
}

bool isNonProd()
{
    return isTest() || isRc();
}
