#pragma once

#include "core/async/clock.h"
#include "core/state/state_holder.h"
#include "core/ui/lists/visible_tiles.h"
#include "feature/organization/domain/person_numbers.h"
#include "feature/organization/presentation/board/scheme_layout.h"

class SchemeTilesModel : public VisibleTiles<SchemeTile, &SchemeTile::key> {
    Q_OBJECT

public:
    using VisibleTiles::VisibleTiles;
};

struct SchemeBoardState {
    Q_GADGET
    QML_VALUE_TYPE(schemeBoardState)
    Q_PROPERTY(OrganizationScheme scheme MEMBER scheme)
    Q_PROPERTY(SchemeViewType::Type viewType MEMBER viewType)
    Q_PROPERTY(QSizeF size MEMBER size)

public:
    OrganizationScheme scheme;
    SchemeViewType::Type viewType = SchemeViewType::EditableView;
    int firstHue = 0; // in the palette
    int hueCount = 9;
    QSizeF size;

    bool operator==(const SchemeBoardState&) const = default;
};

// Lays out a scheme, and provides models of its visible tiles.
class SchemeBoardCubit : public StateHolder<SchemeBoardState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(SchemeBoardState state READ state NOTIFY stateChanged)
    Q_PROPERTY(QAbstractItemModel* groups READ groups CONSTANT)
    Q_PROPERTY(QAbstractItemModel* people READ people CONSTANT)
    Q_PROPERTY(QAbstractItemModel* endings READ endings CONSTANT)

public:
    explicit SchemeBoardCubit(QObject* parent = nullptr);

    QAbstractItemModel* groups() { return &m_groups; }
    QAbstractItemModel* people() { return &m_people; }
    QAbstractItemModel* endings() { return &m_endings; }

    Q_INVOKABLE void show(const OrganizationScheme& scheme, SchemeViewType::Type viewType,
        int firstHue, int hueCount);
    Q_INVOKABLE void setVisibleArea(const QRectF& area);

    // Returns the next tile in the direction of the arrow key, or undefined if there is no tile in
    // that direction. If `tile` is undefined, returns the first tile.
    Q_INVOKABLE QVariant tileAfter(const QVariant& tile, int key) const;

private:
    void addNumber(SchemeTile& tile) const;
    void requestNumbers();

    std::shared_ptr<Clock> m_clock;
    std::shared_ptr<PersonNumbers> m_numbers; // null for templates
    SchemeLayout m_layout;
    SchemeTilesModel m_groups;
    SchemeTilesModel m_people;
    SchemeTilesModel m_endings;
    Subscription m_requestDelay;
    Subscription m_loadedNumbers;
};
