#pragma once

#include <QObject>
#include <QtQml/qqmlregistration.h>

// The progress of a view's first request. The view has nothing to show until this succeeds.
class LoadProgress {
    Q_GADGET
    QML_VALUE_TYPE(loadProgress)
    Q_PROPERTY(bool isLoaded READ isLoaded)
    Q_PROPERTY(bool hasFailed READ hasFailed)
    Q_PROPERTY(bool isRetrying READ isRetrying)

public:
    void end(bool isLoaded) { m_phase = isLoaded ? Phase::loaded : Phase::failed; }
    void retry() { m_phase = Phase::retrying; }

    bool isLoaded() const { return m_phase == Phase::loaded; }
    bool hasFailed() const { return m_phase == Phase::failed || isRetrying(); }
    bool isRetrying() const { return m_phase == Phase::retrying; }

    bool operator==(const LoadProgress&) const = default;

private:
    enum class Phase { loading, loaded, failed, retrying };

    Phase m_phase = Phase::loading;
};
