#pragma once

#ifndef Q_MOC_RUN
#include <memory>
#endif

// Ignores the replies to outdated requests:
//     deliver(fetch(), this, [this, isNewest = m_loads.begin()](const Reply& reply) {
//         if (isNewest())
//             show(reply);
//     });
class NewestRequest {
public:
    NewestRequest() = default;
    NewestRequest(const NewestRequest&) = delete;
    NewestRequest& operator=(const NewestRequest&) = delete;

    // Returns a function that tells whether this request is still the newest. It returns false
    // after this object is destroyed.
    [[nodiscard]] auto begin()
    {
        m_newest = std::make_shared<char>();
        return [request = std::weak_ptr<const char>(m_newest)] { return !request.expired(); };
    }

    // Ignores the replies to all pending requests.
    void drop() { m_newest.reset(); }

private:
    std::shared_ptr<const char> m_newest;
};
