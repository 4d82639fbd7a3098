/*
 * Passes the command line on and returns the application's exit code.
 */
#include "app/startup/start_up.h"

int main(int argc, char* argv[])
{
    return runApplication(argc, argv);
}
