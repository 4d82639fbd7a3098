/*
 * Lays out a scheme as tiles and feeds them to three models, which are told the visible area.
 * People's numbers are filled in from PersonNumbers, at once if known and otherwise when they are
 * loaded. Showing a scheme and scrolling both lead to requestNumbers(), which asks only for people
 * in view.
 */
#include "feature/organization/presentation/board/scheme_board_cubit.h"

#include "core/di/service_container.h"

using namespace std::chrono_literals;

SchemeBoardCubit::SchemeBoardCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_clock(services().resolve<Clock>())
{
}

void SchemeBoardCubit::show(
    const OrganizationScheme& scheme, SchemeViewType::Type viewType, int firstHue, int hueCount)
{
    const SchemePalette palette;
    // A first hue of 2 and a count of 3 give the hues at 2, 3 and 4. mid() returns fewer if the
    // palette ends sooner.
    const QList<SchemeHue> hues = palette.hues().mid(firstHue, hueCount);
    // Only the company's people have avatars. A board that never was editable shows a template,
    // whose people are samples.
    if (viewType == SchemeViewType::EditableView && !m_numbers) {
        m_numbers = services().resolve<PersonNumbers>();
        // Gives numbers that failed on an earlier board another chance.
        m_numbers->forgetFailures();
        m_loadedNumbers = m_numbers->loaded.subscribe([this](qint64 id) {
            m_people.edit([&](SchemeTile& tile) {
                if (tile.personId == id)
                    addNumber(tile);
            });
        });
    }
    m_layout = layOutScheme(scheme.groups(), viewType, hues);
    // Done before the models get the tiles, so numbers already loaded show at once.
    for (SchemeTile& tile : m_layout.people)
        addNumber(tile);
    m_groups.setTiles(m_layout.groups);
    m_people.setTiles(m_layout.people);
    m_endings.setTiles(m_layout.endings);
    requestNumbers();
    emit({.scheme = scheme,
        .viewType = viewType,
        .firstHue = firstHue,
        .hueCount = hueCount,
        .size = m_layout.size});
}

void SchemeBoardCubit::addNumber(SchemeTile& tile) const
{
    // Without m_numbers the number is empty but counts as known, so a template's tiles wait for
    // nothing.
    const auto number = m_numbers ? m_numbers->numberOf(tile.personId) : QString();
    tile.isNumberKnown = number.has_value();
    tile.qvNumber = number.value_or(QString());
}

void SchemeBoardCubit::setVisibleArea(const QRectF& area)
{
    m_groups.setVisibleArea(area);
    m_people.setVisibleArea(area);
    m_endings.setVisibleArea(area);
    requestNumbers();
}

// Waits until the board stops scrolling.
void SchemeBoardCubit::requestNumbers()
{
    if (!m_numbers)
        return;
    // Replaces the previous delay, so the 200 ms start again with each move.
    m_requestDelay = m_clock->after(200ms, [this] {
        std::vector<qint64> unknown;
        for (const SchemeTile* tile : m_people.shown()) {
            if (!tile->isNumberKnown && !tile->isBlocked)
                unknown.push_back(tile->personId);
        }
        // Also called with an empty list, which drops waiting requests for people who have left
        // the view.
        m_numbers->request(std::move(unknown));
    });
}

QVariant SchemeBoardCubit::tileAfter(const QVariant& tile, int key) const
{
    static const QHash<int, BoardStep> steps{{Qt::Key_Left, BoardStep::left},
        {Qt::Key_Right, BoardStep::right}, {Qt::Key_Up, BoardStep::up},
        {Qt::Key_Down, BoardStep::down}};
    const auto step = steps.constFind(key);
    if (step == steps.constEnd())
        return {};
    if (tile.canConvert<SchemeTile>()) {
        const auto next = nextTile(m_layout, tile.value<SchemeTile>(), *step);
        return next ? QVariant::fromValue(*next) : QVariant();
    }
    // With no current tile, starts at the first group, or at the first ending if there are no
    // groups.
    const auto& first = m_layout.groups.empty() ? m_layout.endings : m_layout.groups;
    return first.empty() ? QVariant() : QVariant::fromValue(first.front());
}
