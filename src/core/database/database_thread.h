#pragma once

#include <QThreadPool>

#ifndef Q_MOC_RUN
#include <coroutine>
#include <exception>
#include <optional>
#include <type_traits>
#include <utility>
#include <variant>
#endif

// Runs work on one thread of its own, in the order in which it comes. A coroutine that awaits its
// work goes on where it was, on the thread that made this object.
class DatabaseThread {
public:
    DatabaseThread();

    template <class Work>
    class Run {
    public:
        using Result = std::invoke_result_t<Work>;

        Run(QThreadPool& thread, Work work)
            : m_thread(thread)
            , m_work(std::move(work))
        {
        }

        bool await_ready() const { return false; }
        void await_suspend(std::coroutine_handle<> waiter)
        {
            m_thread.start([this, waiter] {
                try {
                    if constexpr (std::is_void_v<Result>)
                        m_work();
                    else
                        m_result.emplace(m_work());
                } catch (...) {
                    m_error = std::current_exception();
                }
                QMetaObject::invokeMethod(&m_thread, [waiter] { waiter.resume(); });
            });
        }
        Result await_resume()
        {
            if (m_error)
                std::rethrow_exception(m_error);
            if constexpr (!std::is_void_v<Result>)
                return std::move(*m_result);
        }

    private:
        QThreadPool& m_thread;
        Work m_work;
        std::optional<std::conditional_t<std::is_void_v<Result>, std::monostate, Result>> m_result;
        std::exception_ptr m_error;
    };

    template <class Work>
    Run<Work> run(Work work)
    {
        return Run<Work>(m_thread, std::move(work));
    }

    // Called on the thread, to go on where this object was made.
    template <class Action>
    void post(Action action)
    {
        QMetaObject::invokeMethod(&m_thread, std::move(action), Qt::QueuedConnection);
    }

private:
    QThreadPool m_thread;
};
