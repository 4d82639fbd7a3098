#pragma once

#include <QString>

// Whether a text is a plain ASCII e-mail address: no display name, comments or folded blanks.
bool isEmailAddress(const QString& text);
