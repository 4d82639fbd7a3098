#pragma once

// Tells screen readers what Qt 6.4 keeps from them, the role that a view gives to a control, that
// an item is disabled and what stands in fields, and keeps from them what Qt tells: the letters of
// passwords, and the rows that a list keeps for reuse. Lists are read in the order in which they
// are seen.
void installAccessibleItems();
