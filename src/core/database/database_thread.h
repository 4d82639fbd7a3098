#pragma once

#include <QThreadPool>

// A thread that runs functions in the order in which they are passed to start().
class DatabaseThread {
public:
    DatabaseThread();

    template <class Work>
    void start(Work work)
    {
        m_thread.start(std::move(work));
    }

    // Blocks until all work is done.
    void finish() { m_thread.waitForDone(); }

    // Runs `action` on the thread that created this object.
    template <class Action>
    void post(Action action)
    {
        QMetaObject::invokeMethod(&m_thread, std::move(action), Qt::QueuedConnection);
    }

private:
    QThreadPool m_thread;
};
