#pragma once

// Corrects what Qt 6.4 tells screen readers. Adds the roles that views set, the disabled state and
// the text of fields; hides passwords and the pooled rows of lists. Lists are read in their visible
// order.
void installAccessibleItems();
