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

// Runs work on one thread of its own. A coroutine that awaits its work goes on where it was, on the
// thread that made this object.
class DatabaseThread {
public:
    // Which of the waiting work comes next; within one kind it is what has waited longest.
    enum class Turn : std::uint8_t { last, next, first };

    DatabaseThread();

    template <class Work>
    class Run {
    public:
        using Result = std::invoke_result_t<Work>;

        Run(DatabaseThread& thread, Work work, Turn turn)
            : m_thread(thread)
            , m_work(std::move(work))
            , m_turn(turn)
        {
        }

        bool await_ready() const { return false; }
        void await_suspend(std::coroutine_handle<> waiter)
        {
            const auto work = [this, waiter] {
                try {
                    if constexpr (std::is_void_v<Result>)
                        m_work();
                    else
                        m_result.emplace(m_work());
                } catch (...) {
                    m_error = std::current_exception();
                }
                m_thread.post([waiter] { waiter.resume(); });
            };
            m_thread.start(work, m_turn);
        }
        Result await_resume()
        {
            if (m_error)
                std::rethrow_exception(m_error);
            if constexpr (!std::is_void_v<Result>)
                return std::move(*m_result);
        }

    private:
        DatabaseThread& m_thread;
        Work m_work;
        Turn m_turn;
        std::optional<std::conditional_t<std::is_void_v<Result>, std::monostate, Result>> m_result;
        std::exception_ptr m_error;
    };

    template <class Work>
    Run<Work> run(Work work, Turn turn = Turn::last)
    {
        return Run<Work>(*this, std::move(work), turn);
    }

    template <class Work>
    void start(Work work, Turn turn = Turn::last)
    {
        m_thread.start(std::move(work), int(turn));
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
