#pragma once

#ifndef Q_MOC_RUN
#include <stop_token>
#endif

// Requests a stop when it is destroyed. As a member, it cancels its owner's pending work.
class OwnedStop {
public:
    OwnedStop() = default;
    ~OwnedStop() { m_source.request_stop(); }
    OwnedStop(const OwnedStop&) = delete;
    OwnedStop& operator=(const OwnedStop&) = delete;

    std::stop_token token() const { return m_source.get_token(); }

private:
    std::stop_source m_source;
};
