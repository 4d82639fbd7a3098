#pragma once

#include <QList>

#ifndef Q_MOC_RUN
#include <initializer_list>
#include <utility>
#endif

// A bit mask of the values of one enumeration.
template <class Flag>
class FlagSet {
public:
    FlagSet() = default;

    static FlagSet fromMask(quint64 mask)
    {
        FlagSet set;
        set.m_mask = mask;
        return set;
    }

    static FlagSet fromValues(const auto& flags)
    {
        FlagSet set;
        for (const Flag flag : flags)
            set.m_mask |= std::to_underlying(flag);
        return set;
    }

    static FlagSet fromValues(std::initializer_list<Flag> flags)
    {
        return fromValues<std::initializer_list<Flag>>(flags);
    }

    quint64 maskValue() const { return m_mask; }

    // A value with several bits is contained if all its bits are set.
    bool contains(Flag flag) const
    {
        return (m_mask & std::to_underlying(flag)) == std::to_underlying(flag);
    }

    QList<Flag> members(const auto& candidates) const
    {
        QList<Flag> found;
        for (const Flag flag : candidates) {
            if (contains(flag))
                found.append(flag);
        }
        return found;
    }

    bool operator==(const FlagSet&) const = default;

private:
    quint64 m_mask = 0;
};
