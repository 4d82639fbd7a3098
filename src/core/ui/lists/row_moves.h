#pragma once

#include <algorithm>
#include <vector>

// One step that brings a list's rows into a new order.
struct RowStep {
    int target; // the place of the first row in the finished list
    int count; // neighbouring new rows are inserted together
    int from; // -1 for new rows
    int to; // the row in front of which it goes, counted before the step

    bool isInsert() const { return from < 0; }
    bool operator==(const RowStep&) const = default;
};

// The least steps that turn `order`, a choice of the numbers below `count`, into 0, 1, 2, ...
std::vector<RowStep> stepsToSort(std::vector<int> order, int count);

// Puts one element in front of another, both given by their places before the move.
template <class T>
void moveElement(std::vector<T>& elements, int from, int to)
{
    const auto first = elements.begin();
    if (from < to)
        std::rotate(first + from, first + from + 1, first + to);
    else
        std::rotate(first + to, first + from, first + from + 1);
}
