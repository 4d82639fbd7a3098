#pragma once

#include "core/async/task.h"

// Gives names to people whom the user meets without having them on the contact list.
class StrangerNames {
public:
    virtual ~StrangerNames() = default;

    virtual Task<> add(std::vector<qint64> numbers) = 0;
};
