#pragma once

// Runs the program and returns its exit code. If another instance is running, only sends it the
// arguments.
int runApplication(int argc, char* argv[]);
