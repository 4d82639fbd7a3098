#pragma once

#include "core/async/clock.h"
#include "feature/authentication/domain/sign_in_use_cases.h"

// Behind the sign-in page the automatic sign-in goes on while the server can't be reached: nobody
// has to do anything when the network comes back.
class RepeatedSignIn : public QObject {
    Q_OBJECT

public:
    explicit RepeatedSignIn(QObject* parent);

    // Every ten seconds, until somebody is signed in or refused.
    void start();

    // Somebody uses the page: it stays.
    void stop();

Q_SIGNALS:
    void refused(const ApiFailure& reason);

private:
    void tryAgain();
    void signIn();

    AutoSignInUseCase m_autoSignIn;
    std::shared_ptr<Clock> m_clock;
    Subscription m_nextTry;
    bool m_isTrying = false;
};
