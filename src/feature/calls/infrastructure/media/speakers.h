#pragma once

#include <QDeadlineTimer>
#include <QHash>
#include <QTimer>

// The participants who speak in a room. The library reports only speakers whose state has changed,
// and never participants who have stopped: they count as silent after some time without a report.
class Speakers : public QObject {
    Q_OBJECT
public:
    Speakers();

    void setLoudest(const QStringList& loudestLast);

    // 0: silent; higher for louder participants.
    int loudnessOf(const QString& identity) const { return m_speakers.value(identity).loudness; }

Q_SIGNALS:
    void changed();

private:
    struct Speaker {
        int loudness = 0;
        QDeadlineTimer end;
    };

    void removeSilent();

    QHash<QString, Speaker> m_speakers;
    QTimer m_silenceTimer;
};
