#pragma once

#include "core/async/task.h"

// Loads the names of people who aren't on the contact list, such as callers.
class StrangerNames {
public:
    virtual ~StrangerNames() = default;

    virtual Task<> add(std::vector<qint64> numbers) = 0;
};
