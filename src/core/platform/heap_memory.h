#pragma once

// At the start several threads read and compare thousands of records. That is much faster when the
// allocator gets memory from the system in large blocks. They are returned after the start.

// Must be called before other threads are started.
void takeMemoryInLargePieces();

// Returns the unused memory of the main thread and the thread pool to the system, and keeps little
// of it from now on. Other threads must call returnOwnFreeMemory().
void returnFreeMemory();
void returnOwnFreeMemory();

// From now on a few megabytes of unused memory are kept, for lists that are often rebuilt.
void keepSomeFreeMemory();
