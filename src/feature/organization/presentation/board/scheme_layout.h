#pragma once

#include "core/ui/theme/scheme_palette.h"
#include "feature/organization/presentation/board/scheme_tile.h"

// The positions of all tiles of a board.
struct SchemeLayout {
    QSizeF size;
    std::vector<SchemeTile> groups;
    std::vector<SchemeTile> people;
    std::vector<SchemeTile> endings; // buttons below each group's people; the last one adds a group
};

// The top-level groups use the hues in turn.
SchemeLayout layOutScheme(
    const SchemeGroups& groups, SchemeViewType::Type type, const QList<SchemeHue>& hues);

enum class BoardStep { left, right, up, down };

// The nearest tile in the direction of `step`. Null if there is no tile in that direction.
std::optional<SchemeTile> nextTile(
    const SchemeLayout& layout, const SchemeTile& from, BoardStep step);
