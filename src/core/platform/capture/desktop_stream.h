#pragma once

#include "core/platform/capture/screen_stream.h"

#include <QDBusServiceWatcher>
#include <QVariantMap>

#ifndef Q_MOC_RUN
#include <memory>
#endif

class QDBusUnixFileDescriptor;

// Shares a window or a screen that the user chooses in the desktop's own dialog. This also works on
// Wayland. The desktop shows a notice about the sharing until this object is deleted.
class DesktopStream : public ScreenStream {
    Q_OBJECT
public:
    DesktopStream();
    ~DesktopStream() override;

private Q_SLOTS:
    void handleResponse(uint code, const QVariantMap& results);
    void end();

private:
    using Step = void (DesktopStream::*)(const QVariantMap& results);

    void ask(const QString& method, QVariantList arguments, QVariantMap options, Step next);
    void selectSources(const QVariantMap& session);
    void start(const QVariantMap& results);
    void open(const QVariantMap& streams);
    void play(const QDBusUnixFileDescriptor& server, quint32 node, bool isWindow);
    void fail(const QString& reason);

    struct Pipeline;

    QDBusServiceWatcher m_desktop;
    QString m_request; // path of the pending request; empty if there is none
    Step m_next = nullptr;
    QString m_session;
    std::shared_ptr<Pipeline> m_pipeline;
};
