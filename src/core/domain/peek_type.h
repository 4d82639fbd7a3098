#pragma once

#include <cstdint>

// The kind of content of a link or an attached file.
enum class PeekType : std::uint8_t { image, file, video, link, unknown };
