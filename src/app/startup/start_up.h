#pragma once

// Runs the program and returns its exit code. If it runs already, only sends it the arguments.
int runApplication(int argc, char* argv[]);
