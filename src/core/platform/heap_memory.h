#pragma once

// The start reads and compares thousands of records in several threads. They get the memory for it
// in large pieces, which is much faster, and give it back when the start is over.

// Before there are other threads.
void takeMemoryInLargePieces();

// From now on, memory that isn't used goes back to the system: at once that of the main thread and
// of the thread pool, that of other threads with their own call.
void returnFreeMemory();
void returnOwnFreeMemory();

// From now on a little stays, for lists that are built again and again.
void keepSomeFreeMemory();
