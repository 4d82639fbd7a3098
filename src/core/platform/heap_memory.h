#pragma once

// The start reads and compares thousands of records in several threads. These get the memory for it
// in large pieces, which is much faster, and give back later what they no longer use.

// Before there are other threads.
void takeMemoryInLargePieces();

// From now on free memory goes back to the system. A thread's own goes with its next call.
void returnFreeMemory();

// What this thread has free.
void returnOwnFreeMemory();
