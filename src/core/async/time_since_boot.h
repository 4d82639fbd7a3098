#pragma once

#include <chrono>
#include <ctime>

// Includes the time during which the computer sleeps, and isn't affected when the clock is set.
inline std::chrono::nanoseconds timeSinceBoot()
{
    timespec time{};
    clock_gettime(CLOCK_BOOTTIME, &time);
    return std::chrono::seconds(time.tv_sec) + std::chrono::nanoseconds(time.tv_nsec);
}
