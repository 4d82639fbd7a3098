#include "core/ui/lists/row_moves.h"

namespace {

enum class Place { isNew, stays, moves };

// The rows of a longest increasing subsequence stay in place; all other rows have to move.
std::vector<Place> placesOf(const std::vector<int>& order, int count)
{
    // ends[n] is the last row of an increasing subsequence of n + 1 rows. If there are several such
    // subsequences, it is the last row with the lowest new index.
    std::vector<int> ends;
    std::vector<int> previous(order.size());
    for (int row = 0; row < int(order.size()); ++row) {
        const auto end = std::ranges::lower_bound(
            ends, order[size_t(row)], {}, [&](int other) { return order[size_t(other)]; });
        previous[size_t(row)] = end == ends.begin() ? -1 : *(end - 1);
        if (end == ends.end())
            ends.push_back(row);
        else
            *end = row;
    }

    std::vector<Place> places(size_t(count), Place::isNew);
    for (const int target : order)
        places[size_t(target)] = Place::moves;
    for (int row = ends.empty() ? -1 : ends.back(); row >= 0; row = previous[size_t(row)])
        places[size_t(order[size_t(row)])] = Place::stays;
    return places;
}

} // namespace

std::vector<RowStep> stepsToSort(std::vector<int> order, int count)
{
    const std::vector<Place> places = placesOf(order, count);
    std::vector<RowStep> steps;
    int next = 0; // index after the rows that are already in place
    for (int target = 0; target < count; ++target) {
        if (places[size_t(target)] == Place::isNew) {
            int end = target;
            while (end < count && places[size_t(end)] == Place::isNew)
                ++end;
            steps.push_back({target, end - target, -1, next});
            order.insert(order.begin() + next, size_t(end - target), -1);
            next += end - target;
            target = end - 1;
        } else if (places[size_t(target)] == Place::stays) {
            next = int(std::find(order.begin() + next, order.end(), target) - order.begin()) + 1;
        } else {
            const int from = int(std::ranges::find(order, target) - order.begin());
            if (from != next) {
                steps.push_back({target, 1, from, next});
                moveElement(order, from, next);
            }
            next += from < next ? 0 : 1;
        }
    }
    return steps;
}
