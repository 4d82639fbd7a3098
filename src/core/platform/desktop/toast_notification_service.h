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
    bool staysOpen = false; // until it is removed or the user closes it
};

// Shows notifications on the desktop. A missing or blocked notification server has no effect on the
// rest of the program.
class ToastNotificationService : public QObject, public KeptAlive {
    Q_OBJECT

    StreamPublisher<quint32> m_activations;
    StreamPublisher<quint32> m_closings;

public:
    explicit ToastNotificationService(std::shared_ptr<PreferencesStore> preferences);

    // Returns the toast's id, or null if the desktop doesn't show it.
    Task<std::optional<quint32>> show(Toast toast);
    void remove(quint32 toast);

    // Removes the toasts of an earlier run that was killed.
    Task<> removeStaleToasts();

    const Stream<quint32> activations = m_activations; // the user clicked on this toast
    const Stream<quint32> closings = m_closings; // the user or the desktop has closed this toast

private Q_SLOTS:
    // The notification server also sends these signals for toasts of other programs.
    void handleClick(quint32 toast, const QString& action);
    void handleClosing(quint32 toast, quint32 reason);
    void storeActivationToken(quint32 toast, const QString& token);

private:
    void start();
    void forgetServer();
    Task<> askCapabilities();
    Task<std::optional<QStringList>> capabilities();
    void logFailure(const QDBusMessage& answer);
    void useServer(const QString& name);
    void storeSoon();
    Task<> storeShown();

    const std::shared_ptr<PreferencesStore> m_preferences;
    std::unique_ptr<QDBusServiceWatcher> m_servers;
    std::optional<Promise<std::optional<QStringList>>> m_capabilities;
    QString m_bus; // the id of the session bus
    QString m_server; // the server's unique name on the bus
    QSet<quint32> m_shown;
    bool m_isStoredSoon = false;
    bool m_isStorable = true;
    bool m_isFailureLogged = false;
};
