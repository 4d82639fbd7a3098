#pragma once

// Tells screen readers what Qt 6.4 keeps from them, the role that a view gives to a control and
// that an item is disabled, and keeps from them what Qt tells: the letters of passwords.
void installAccessibleItems();
