#pragma once

// At the start several threads read and compare thousands of records. That is much faster when the
// allocator gets memory from the system in large blocks. They are returned after the start.

// Must be called before other threads are started.
void takeMemoryInLargePieces();

// From now on unused memory is returned to the system. Includes the present one of the main thread
// and the thread pool; other threads must call returnOwnFreeMemory().
void returnFreeMemory();
void returnOwnFreeMemory();

// From now on a few megabytes of unused memory are kept, for lists that are often rebuilt.
void keepSomeFreeMemory();
