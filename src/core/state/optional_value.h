#pragma once

#include <optional>

// A state's field that may not be known yet. What is given may itself be empty, as an
// OptionalValue<std::optional<T>>.
template <class T>
using OptionalValue = std::optional<T>;
