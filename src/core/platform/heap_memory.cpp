#include "core/platform/heap_memory.h"

#include <QThread>
#include <QThreadPool>

#include <cstdlib>
#include <malloc.h>

static constexpr int kilobyte = 1024;
static constexpr int megabyte = 1024 * kilobyte;

void takeMemoryInLargePieces()
{
    mallopt(M_TOP_PAD, 32 * megabyte);
    mallopt(M_ARENA_MAX, 6); // otherwise each thread would keep a large block
    mallopt(M_MMAP_THRESHOLD, 4 * megabyte); // otherwise each long list would need a system call
}

void returnFreeMemory()
{
    mallopt(M_TOP_PAD, 128 * kilobyte);
    mallopt(M_TRIM_THRESHOLD, 128 * kilobyte);
    malloc_trim(0);
    auto& threads = *QThreadPool::globalInstance();
    for (int i = 0; i < threads.maxThreadCount(); ++i) {
        threads.start([] {
            returnOwnFreeMemory();
            QThread::msleep(2); // so that another thread gets the next call
        });
    }
}

void keepSomeFreeMemory()
{
    mallopt(M_TOP_PAD, megabyte);
    mallopt(M_TRIM_THRESHOLD, 4 * megabyte);
}

void returnOwnFreeMemory()
{
    void* volatile block = std::malloc(size_t{100} * kilobyte);
    std::free(block); // freeing a large block makes the allocator return unused memory
}
