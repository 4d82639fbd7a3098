#pragma once

#include <QUrl>

// Runs the program with this view as its window, and returns its exit code.
int runApplication(int argc, char* argv[], const QUrl& rootView);
