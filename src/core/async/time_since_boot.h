#pragma once

#include <chrono>
#include <ctime>

// Goes on while the computer sleeps, and nobody can set it.
inline std::chrono::nanoseconds timeSinceBoot()
{
    timespec time{};
    clock_gettime(CLOCK_BOOTTIME, &time);
    return std::chrono::seconds(time.tv_sec) + std::chrono::nanoseconds(time.tv_nsec);
}
