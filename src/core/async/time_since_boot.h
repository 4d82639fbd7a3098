#pragma once

#include <chrono>
#include <ctime>

// Includes the time when the computer sleeps, and doesn't change when the clock is set.
inline std::chrono::nanoseconds timeSinceBoot()
{
    timespec time{};
    clock_gettime(CLOCK_BOOTTIME, &time);
    return std::chrono::seconds(time.tv_sec) + std::chrono::nanoseconds(time.tv_nsec);
}
