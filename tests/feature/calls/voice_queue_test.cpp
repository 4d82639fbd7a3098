#include "feature/calls/infrastructure/media/voice_queue.h"

#include <QTest>

// The frames of a participant are numbered, and a speaker plays them.
class VoiceQueueTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // The speaker's clock is slower than the participant's. That must not cause a growing delay.
    void aSlowSpeakerCausesNoDelay()
    {
        VoiceQueue queue;
        int said = 0;
        for (int played = 1; played < 30'000; ++played) {
            queue.add(frame(++said));
            if (played % 1000 == 0)
                queue.add(frame(++said));
            const int heard = queue.take()[0];
            QVERIFY(heard <= said && said - heard <= 5);
        }
    }

    // The speaker starts a second late, and later pauses for a second.
    void aLateSpeakerCausesNoDelay()
    {
        VoiceQueue queue;
        int said = 0;
        for (int i = 0; i < 2; ++i) {
            for (int waited = 0; waited < 100; ++waited)
                queue.add(frame(++said));
            QVERIFY(said - queue.take()[0] <= 1);
        }
    }

    // After a standstill of the network, its frames arrive at once. Ten seconds later, the sound
    // has caught up.
    void aStandstillCausesNoLastingDelay()
    {
        VoiceQueue queue;
        queue.take();
        int said = 0;
        while (said < 15)
            queue.add(frame(++said));
        int heard = 0;
        for (int played = 0; played < 1000; ++played) {
            queue.add(frame(++said));
            heard = queue.take()[0];
        }
        QVERIFY(said - heard <= 5);
    }

    // Every five seconds, the frames are 150 ms late. Skipping the surplus frames quickly each time
    // would tear holes into the speech.
    void repeatedStandstillsCauseFewHoles()
    {
        VoiceQueue queue;
        int holes = 0;
        for (int played = 0, said = 0; played < 6000; ++played) {
            while (played % 500 >= 15 && said <= played)
                queue.add(frame(++said));
            holes += queue.take() == SoundFrame();
        }
        QVERIFY2(holes < 50, qPrintable(QString::number(holes)));
    }

    void lateFramesArePlayed()
    {
        VoiceQueue queue;
        QCOMPARE(queue.take(), SoundFrame());
        queue.add(frame(1));
        queue.add(frame(2));
        QCOMPARE(queue.take(), frame(1));
        QCOMPARE(queue.take(), frame(2));
        QCOMPARE(queue.take(), SoundFrame());
    }

private:
    static SoundFrame frame(int number)
    {
        SoundFrame all{};
        all.fill(std::int16_t(number));
        return all;
    }
};

QTEST_APPLESS_MAIN(VoiceQueueTest)
#include "voice_queue_test.moc"
