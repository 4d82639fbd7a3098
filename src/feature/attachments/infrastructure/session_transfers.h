#pragma once

#ifndef Q_MOC_RUN
#include <stop_token>
#endif

// Ends the transfers of one signed-in user with that user's session.
class SessionTransfers {
public:
    SessionTransfers() = default;
    ~SessionTransfers() { m_source.request_stop(); }
    SessionTransfers(const SessionTransfers&) = delete;
    SessionTransfers& operator=(const SessionTransfers&) = delete;

    std::stop_token end() const { return m_source.get_token(); }

private:
    std::stop_source m_source;
};
