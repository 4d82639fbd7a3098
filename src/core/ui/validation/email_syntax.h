#pragma once

#include <QString>

// Whether a text is a plain ASCII e-mail address, without a display name, comments or folded
// spaces.
bool isEmailAddress(const QString& text);
