#pragma once

#include "core/async/clock.h"
#include "feature/authentication/domain/sign_in_use_cases.h"

// Repeats the automatic sign-in behind the sign-in page while the server can't be reached, so that
// the user is signed in once the network is back.
class RepeatedSignIn : public QObject {
    Q_OBJECT

public:
    explicit RepeatedSignIn(QObject* parent);

    // Tries every ten seconds until the server accepts or refuses the login.
    void start();

    // Called when the user begins to use the page, so that a sign-in doesn't replace it.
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
