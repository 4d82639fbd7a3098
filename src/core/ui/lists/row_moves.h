#pragma once

#include <algorithm>
#include <vector>

// An insert or a move that brings the rows of a list closer to a new order.
struct RowStep {
    int target; // index of the first inserted row, or of the moved row, after all steps
    int count; // of inserted rows; 1 for a move
    int from; // current index of the moved row; -1 for an insert
    int to; // the rows are put in front of the row that has this index before the step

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
