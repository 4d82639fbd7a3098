#include "core/platform/heap_memory.h"

#include <cstdlib>
#include <malloc.h>

static constexpr int kilobyte = 1024;

void takeMemoryInLargePieces()
{
    mallopt(M_TOP_PAD, 32 * kilobyte * kilobyte);
    mallopt(M_ARENA_MAX, 6); // or each thread would keep a large piece
}

void returnFreeMemory()
{
    mallopt(M_TOP_PAD, 128 * kilobyte);
    mallopt(M_TRIM_THRESHOLD, 128 * kilobyte);
    malloc_trim(0);
}

void returnOwnFreeMemory()
{
    void* volatile block = std::malloc(100 * kilobyte);
    std::free(block); // the end of a large block is when the allocator looks for what it can return
}
