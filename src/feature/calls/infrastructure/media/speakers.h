#pragma once

#include <QDeadlineTimer>
#include <QHash>
#include <QTimer>

// Who speaks in a room. The library names only those of whom the server has news, and doesn't tell
// who has fallen silent: that is whoever isn't named for a while.
class Speakers : public QObject {
    Q_OBJECT
public:
    Speakers();

    void setLoudest(const QStringList& loudestLast);

    // 0: silent; who is louder has the higher one.
    int loudnessOf(const QString& identity) const { return m_speakers.value(identity).loudness; }

Q_SIGNALS:
    void changed();

private:
    struct Speaker {
        int loudness = 0;
        QDeadlineTimer end;
    };

    void forgetSilent();

    QHash<QString, Speaker> m_speakers;
    QTimer m_silence;
};
