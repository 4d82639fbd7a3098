/*
 * Turns a tree of groups into flat lists of positioned tiles, and finds the neighbour of a tile on
 * the finished board. The layout goes through the top-level groups from left to right. For each
 * one, a recursive walk places the header, then the subgroups side by side below it, and people
 * with a button only below groups that have no subgroups. The board's size grows with each tile
 * added. The neighbour search looks only at the rectangles of the tiles, so it needs no knowledge
 * of the tree.
 */
#include "feature/organization/presentation/board/scheme_layout.h"

#include <QCoreApplication>

#include <algorithm>
#include <array>

namespace {

struct Measures {
    qreal column; // width
    qreal gap; // between columns
    qreal header; // heights and vertical gaps, from top to bottom
    qreal belowHeader;
    qreal person;
    qreal belowPerson;
    qreal abovePlus;
    qreal plus;
};

constexpr Measures large{.column = 312,
    .gap = 12,
    .header = 56,
    .belowHeader = 8,
    .person = 48,
    .belowPerson = 8,
    .abovePlus = 12,
    .plus = 32};
constexpr Measures minimized{.column = 56,
    .gap = 3,
    .header = 9,
    .belowHeader = 3,
    .person = 9,
    .belowPerson = 2,
    .abovePlus = 2,
    .plus = 56};

// Counts the groups without subgroups, because each of them takes one column. A group with two
// children, one of which has two subgroups of its own, takes 2 + 1 = 3 columns.
int columnsOf(const SchemeGroup& group)
{
    int columns = 0;
    for (const SchemeGroup& child : group.groups)
        columns += columnsOf(child);
    return std::max(1, columns);
}

// Depths past the last shade share it, so from depth 4 on a tile's color and hoverColor are equal.
// The array holds pointers, so the returned reference points into `hue` and is valid as long as
// `hue` is.
const QColor& shade(const SchemeHue& hue, int depth)
{
    const std::array shades{&hue.shade1, &hue.shade2, &hue.shade3, &hue.shade4, &hue.shade5};
    return *shades[std::min(size_t(depth), shades.size() - 1)];
}

class Arrangement {
public:
    Arrangement(const Measures& measures, SchemeLayout& layout)
        : m_measures(measures)
        , m_layout(layout)
    {
    }

    void add(const SchemeGroup& group, const SchemeHue& hue, QPointF corner, int depth = 0,
        const QString& pathAbove = {})
    {
        // The last gap is taken off, so that a header ends flush with its rightmost column. Three
        // large columns give 3 * (312 + 12) - 12 = 960, which is three columns and the two gaps
        // between them.
        SchemeTile tile{.place
            = QRectF(corner, QSizeF(widthWithGap(group) - m_measures.gap, m_measures.header)),
            .color = shade(hue, depth),
            .hoverColor = shade(hue, depth + 1),
            .name = group.name,
            .groupId = group.id,
            .groupName = group.name,
            .groupPath = groupPath(pathAbove, group.name),
            .hasGroups = !group.groups.empty(),
            .hasPeople = !group.people.empty()};
        addTile(m_layout.groups, tile);
        QPointF below(corner.x(), tile.place.bottom() + m_measures.belowHeader);
        for (const SchemeGroup& child : group.groups) {
            add(child, hue, below, depth + 1, tile.groupPath);
            // A child may span several columns, so the next one starts after the child's whole
            // width.
            below.rx() += widthWithGap(child);
        }
        if (group.groups.empty())
            addPeople(group, tile, below);
    }

    void addNewGroupButton(const SchemeHue& hue, QPointF corner)
    {
        addTile(m_layout.endings,
            {.kind = SchemeTile::Ending,
                .place = QRectF(corner, QSizeF(m_measures.column, m_measures.header)),
                .color = hue.shade1,
                .hoverColor = hue.shade2});
    }

    // The horizontal distance between the left edges of a group and the next group.
    qreal widthWithGap(const SchemeGroup& group) const
    {
        return columnsOf(group) * (m_measures.column + m_measures.gap);
    }

private:
    // `tile` is a copy of the group's header tile, so the tiles made from it keep the group's
    // colors, id and path.
    void addPeople(const SchemeGroup& group, SchemeTile tile, QPointF corner)
    {
        for (const SchemePerson& person : group.people) {
            tile.kind = SchemeTile::Person;
            tile.place = QRectF(corner, QSizeF(m_measures.column, m_measures.person));
            tile.name = person.displayName();
            tile.personId = person.id;
            tile.isBlocked = person.blocked;
            addTile(m_layout.people, tile);
            corner.ry() += m_measures.person + m_measures.belowPerson;
        }
        // The loop has already added the gap below the last person, so it is swapped for the one
        // above the button. With one person in a large view, the button starts 48 + 8 + 12 - 8 =
        // 60 below the top of that person. Without people it starts at `corner`.
        if (!group.people.empty())
            corner.ry() += m_measures.abovePlus - m_measures.belowPerson;
        tile.kind = SchemeTile::Ending;
        tile.place = QRectF(corner, QSizeF(m_measures.column, m_measures.plus));
        tile.name = group.name;
        // Removes what the last person left in the tile. The button's key is then the group's id
        // with 0.
        tile.personId = 0;
        tile.isBlocked = false;
        addTile(m_layout.endings, tile);
    }

    void addTile(std::vector<SchemeTile>& tiles, const SchemeTile& tile)
    {
        tiles.push_back(tile);
        // Each dimension only grows. A layout without tiles keeps the invalid size of a default
        // QSizeF.
        m_layout.size = m_layout.size.expandedTo({tile.place.right(), tile.place.bottom()});
    }

    // Both are references, so the measures and the layout must outlive the arrangement.
    const Measures& m_measures;
    SchemeLayout& m_layout;
};

} // namespace

SchemeLayout layOutScheme(
    const SchemeGroups& groups, SchemeViewType::Type type, const QList<SchemeHue>& hues)
{
    SchemeLayout layout;
    Arrangement arrangement(type == SchemeViewType::PreviewMinimized ? minimized : large, layout);
    QPointF corner;
    qsizetype count = 0;
    // `hues` must not be empty if there is a group or a button to color, because its size is the
    // divisor. With three hues, the fourth group has count 3 and gets hue 0 again.
    const auto nextHue = [&] { return hues[count++ % hues.size()]; };
    for (const SchemeGroup& group : groups) {
        arrangement.add(group, nextHue(), corner);
        corner.rx() += arrangement.widthWithGap(group);
    }
    // `corner` is now one gap past the last group, or at the origin if there are no groups. The
    // button must be added last, because it is found as the last of the endings.
    if (type == SchemeViewType::EditableView)
        arrangement.addNewGroupButton(nextHue(), corner);
    return layout;
}

// The distance from one tile to another, in which a sideways offset counts four times. Null if `to`
// isn't in the direction of `step`.
static std::optional<qreal> distance(const QRectF& from, const QRectF& to, BoardStep step)
{
    const bool isSideways = step == BoardStep::left || step == BoardStep::right;
    const bool isBackwards = step == BoardStep::left || step == BoardStep::up;
    const auto ends = [](const QRectF& place, bool sideways) {
        return sideways ? std::pair(place.left(), place.right())
                        : std::pair(place.top(), place.bottom());
    };
    const auto [fromBegin, fromEnd] = ends(from, isSideways);
    const auto [toBegin, toEnd] = ends(to, isSideways);
    // Negative if the tiles overlap along the direction of the step or `to` lies behind. This also
    // rules out the starting tile itself. A tile that only touches the edge counts, with 0.
    const qreal ahead = isBackwards ? fromBegin - toEnd : toBegin - fromEnd;
    if (ahead < 0)
        return std::nullopt;
    const auto [fromSide, fromOtherSide] = ends(from, !isSideways);
    const auto [toSide, toOtherSide] = ends(to, !isSideways);
    // Zero if the tiles overlap across the direction. A step down from a column at 0 to 312
    // towards one at 324 to 636 has 12 aside, which adds 48 to the distance.
    const qreal aside = std::max({0.0, toSide - fromOtherSide, fromSide - toOtherSide});
    // Of several tiles straight ahead, the best aligned one gets the smallest distance.
    return ahead + 4 * aside + std::abs(toSide - fromSide) / 1000;
}

std::optional<SchemeTile> nextTile(
    const SchemeLayout& layout, const SchemeTile& from, BoardStep step)
{
    // The order must match SchemeTile::Kind, whose value is used as an index below.
    const std::array all{&layout.groups, &layout.people, &layout.endings};
    QRectF start = from.place;
    for (const SchemeTile& tile : *all[from.kind]) {
        if (tile.isSame(from))
            start = tile.place; // the tile may have moved
    }
    const SchemeTile* nearest = nullptr;
    qreal shortest = 0;
    for (const auto* tiles : all) {
        for (const SchemeTile& tile : *tiles) {
            const auto tileDistance = distance(start, tile.place, step);
            // On a tie the tile found first wins, so groups come before people and people before
            // endings.
            if (tileDistance && (!nearest || *tileDistance < shortest)) {
                shortest = *tileDistance;
                nearest = &tile;
            }
        }
    }
    return nearest ? std::optional(*nearest) : std::nullopt;
}
