#pragma once

#ifndef Q_MOC_RUN
#include <memory>
#endif

// Of several requests for the same only the newest one's answer counts:
//     deliver(fetch(), this, [this, isNewest = m_loads.begin()](const Answer& answer) {
//         if (isNewest())
//             show(answer);
//     });
class NewestAnswer {
public:
    NewestAnswer() = default;
    NewestAnswer(const NewestAnswer&) = delete;
    NewestAnswer& operator=(const NewestAnswer&) = delete;

    // Tells whether this request is still the newest. It isn't once the owner is gone.
    [[nodiscard]] auto begin()
    {
        m_newest = std::make_shared<char>();
        return [request = std::weak_ptr<const char>(m_newest)] { return !request.expired(); };
    }

    // Nothing that is on its way counts any more.
    void drop() { m_newest.reset(); }

private:
    std::shared_ptr<const char> m_newest;
};
