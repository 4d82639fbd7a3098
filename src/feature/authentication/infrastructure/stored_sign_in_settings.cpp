#include "feature/authentication/infrastructure/stored_sign_in_settings.h"

using namespace Qt::StringLiterals;

static const QString rememberMeKey = u"qv_remember_me"_s;
static const QString autoSignInKey = u"qv_auto_sign_in"_s;

bool StoredSignInSettings::isRememberMe() const
{
    return m_preferences->value(rememberMeKey).toBool();
}

bool StoredSignInSettings::isAutoSignIn() const
{
    return m_preferences->value(autoSignInKey).toBool();
}

Task<bool> StoredSignInSettings::setRememberMe(bool isChosen)
{
    return m_preferences->write(rememberMeKey, isChosen);
}

Task<bool> StoredSignInSettings::setAutoSignIn(bool isChosen)
{
    return m_preferences->write(autoSignInKey, isChosen);
}
