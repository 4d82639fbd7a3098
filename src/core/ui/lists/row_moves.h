#pragma once

#include <algorithm>
#include <vector>

// An insert or a move that brings the rows of a list closer to a new order.
struct RowStep {
    int target; // index of the first row in the finished list
    int count; // adjacent new rows are inserted together
    int from; // -1 for new rows
    int to; // index before the step of the row in front of which it is put

    bool isInsert() const { return from < 0; }
    bool operator==(const RowStep&) const = default;
};

// Returns the fewest steps that turn `order` into 0, 1, 2, ... up to `count` - 1. `order` contains
// some of these numbers in any order; the missing ones are inserted.
std::vector<RowStep> stepsToSort(std::vector<int> order, int count);

// Moves the element at `from` in front of the element at `to`. Both are indices before the move.
template <class T>
void moveElement(std::vector<T>& elements, int from, int to)
{
    const auto first = elements.begin();
    if (from < to)
        std::rotate(first + from, first + from + 1, first + to);
    else
        std::rotate(first + to, first + from, first + from + 1);
}
