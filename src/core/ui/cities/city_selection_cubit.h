#pragma once

#include "core/async/clock.h"
#include "core/state/state_holder.h"
#include "core/ui/cities/city_search.h"

struct CitySuggestions {
    Q_GADGET
    QML_VALUE_TYPE(citySuggestions)
    Q_PROPERTY(QList<CitySuggestion> suggestions MEMBER suggestions)
    Q_PROPERTY(QStringList texts READ texts)

public:
    QStringList texts() const;

    QList<CitySuggestion> suggestions;

    bool operator==(const CitySuggestions&) const = default;
};

// Finds cities while the user types, with one request after each pause.
class CitySelectionCubit : public StateHolder<CitySuggestions> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(CitySuggestions state READ state NOTIFY stateChanged)
    Q_PROPERTY(int minLength MEMBER m_minLength)
    Q_PROPERTY(int pause MEMBER m_pause)

public:
    explicit CitySelectionCubit(QObject* parent = nullptr);

    Q_INVOKABLE void changeText(const QString& text);

private:
    void search();

    std::shared_ptr<CitySearchRepository> m_cities;
    std::shared_ptr<Clock> m_clock;
    int m_minLength = 3;
    int m_pause = 300; // milliseconds
    QString m_text;
    Subscription m_pauseTimer;
};
