#pragma once

#include <QThreadPool>

// One thread, which does its work in the order in which it was given.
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

    // Called on the thread, to go on where this object was made.
    template <class Action>
    void post(Action action)
    {
        QMetaObject::invokeMethod(&m_thread, std::move(action), Qt::QueuedConnection);
    }

private:
    QThreadPool m_thread;
};
