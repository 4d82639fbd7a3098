#pragma once

#include "core/async/race.h"
#include "core/platform/stores/preferences_store.h"

#include <QDBusMessage>
#include <QDBusServiceWatcher>
#include <QImage>
#include <QSet>

struct Toast {
    QString title;
    QString text;
    QImage picture = {}; // may be null
    QString clickLabel = {}; // some desktops show it on a button
};

// Short messages that the desktop shows beside the program's windows. Nothing waits for the
// desktop, and without one that shows them everything else works.
class ToastNotificationService : public QObject, public KeptAlive {
    Q_OBJECT

    StreamPublisher<quint32> m_activations;
    StreamPublisher<quint32> m_closings;

public:
    explicit ToastNotificationService(std::shared_ptr<PreferencesStore> preferences);

    // The toast's number; nothing where the desktop doesn't show it.
    Task<std::optional<quint32>> show(Toast toast);
    void remove(quint32 toast);

    // What an earlier run has left on the desktop because it was killed.
    Task<> removeLeftBehind();

    const Stream<quint32> activations = m_activations; // the user clicked on this toast
    const Stream<quint32> closings = m_closings; // it is gone, whoever removed it

private Q_SLOTS:
    // What the desktop tells of the toasts of all programs.
    void takeClick(quint32 toast, const QString& action);
    void takeClosing(quint32 toast, quint32 reason);
    void takeActivationToken(quint32 toast, const QString& token);

private:
    void start();
    void forgetServer();
    Task<> askCapabilities();
    Task<std::optional<QStringList>> capabilities();
    void logFailure(const QDBusMessage& answer);
    void takeShown(quint32 toast, const QString& serverName);
    void storeSoon();
    Task<> storeShown();

    const std::shared_ptr<PreferencesStore> m_preferences;
    std::unique_ptr<QDBusServiceWatcher> m_servers;
    std::optional<Promise<std::optional<QStringList>>> m_capabilities;
    QString m_bus; // its id
    QString m_server; // its name on the bus, which no later one gets
    QSet<quint32> m_shown;
    bool m_isStoredSoon = false;
    bool m_isStorable = true;
    bool m_isFailureLogged = false;
};
