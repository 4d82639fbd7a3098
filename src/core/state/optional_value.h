#pragma once

#include <optional>

// A field that may not have a value yet. The value itself may be null:
// OptionalValue<std::optional<T>>.
template <class T>
using OptionalValue = std::optional<T>;
