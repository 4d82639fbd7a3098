#pragma once

// Runs the program and returns its exit code. A second one hands its arguments to the first.
int runApplication(int argc, char* argv[]);
