#include "core/ui/cities/city_selection_cubit.h"

#include "core/api/settled.h"
#include "core/di/service_container.h"

QStringList CitySuggestions::texts() const
{
    QStringList texts;
    for (const CitySuggestion& city : suggestions)
        texts.append(city.text());
    return texts;
}

CitySelectionCubit::CitySelectionCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_cities(services().resolve<CitySearchRepository>())
    , m_clock(services().resolve<Clock>())
{
}

void CitySelectionCubit::changeText(const QString& text)
{
    m_text = text;
    m_pauseTimer = m_clock->after(std::chrono::milliseconds(m_pause), [this] { search(); });
}

void CitySelectionCubit::search()
{
    if (m_text.size() < m_minLength)
        return emit({});
    deliver(settled(m_cities->searchCities(m_text), "Failed to search cities"), this,
        [this, text = m_text](const ApiResult<QList<CitySuggestion>>& found) {
            if (text != m_text)
                return; // another text was typed meanwhile
            emit({.suggestions = found ? *found : QList<CitySuggestion>()});
        });
}
