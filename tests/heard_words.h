#pragma once

#include <QAccessible>
#include <QtGui/private/qguiapplication_p.h>
#include <QtGui/qpa/qplatformaccessibility.h>
#include <QtGui/qpa/qplatformintegration.h>

// Records the announcements and deleted characters that a screen reader would read aloud.
class HeardWords {
public:
    HeardWords()
        : m_former(QAccessible::installUpdateHandler(hear))
    {
        heard.clear();
        // Turns accessibility on, as a screen reader does. Qt has no public function for this.
        QGuiApplicationPrivate::platformIntegration()->accessibility()->setActive(true);
    }
    ~HeardWords() { QAccessible::installUpdateHandler(m_former); }
    Q_DISABLE_COPY_MOVE(HeardWords)

    static QStringList all() { return heard; }

private:
    static void hear(QAccessibleEvent* event)
    {
        if (event->type() == QAccessible::TextRemoved)
            heard.append(static_cast<QAccessibleTextRemoveEvent*>(event)->textRemoved());
        if (event->type() != QAccessible::ObjectShow)
            return;
        const QAccessibleInterface* reader = event->accessibleInterface();
        if (reader && reader->role() == QAccessible::Notification)
            heard.append(reader->text(QAccessible::Name));
    }

    static inline QStringList heard;
    QAccessible::UpdateHandler m_former;
};
