#pragma once

#include <cstdint>

// What a link or an attached file shows.
enum class PeekType : std::uint8_t { image, file, video, link, unknown };
