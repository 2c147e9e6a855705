// The settings about what the host tells: the application's version, and the partner app's token.
#include "game/userdata/settings/UserSettings.h"

#include "engine/dispatch/Queue.h"
#include "game/net/HttpHeaderUtil.h"
#include "game/userdata/storage/LocalStorage.h"

namespace korvan {

using namespace settings;

namespace {

// The encrypted copy is written before the plain one is removed, so a token can be found at each
// point in between.
void storeToken(const std::string& token)
{
    DAVOZI_TOKEN_ENCRYPTED.set(LocalStorage::getEncryptedString(token));
    DAVOZI_TOKEN_IN_THE_CLEAR.remove();
}

}

// Also true before any version was stored, because the missing setting reads as "". It stays true
// until updateLastAppVersion is called.
bool UserSettings::getIsAppUpdated()
{
    return LAST_APP_VERSION.get() != HttpHeaderUtil::getVersionName();
}

void UserSettings::updateLastAppVersion()
{
    LAST_APP_VERSION.set(HttpHeaderUtil::getVersionName());
}

std::string UserSettings::getDavoziToken()
{
    std::string token = DAVOZI_TOKEN_IN_THE_CLEAR.get();
    if (token.empty())
        return LocalStorage::getDecryptedString(DAVOZI_TOKEN_ENCRYPTED.get());

    storeToken(token); // an older version left it unprotected
    return token;
}

// Posted as one step, so a read straight after this call may still return the former token.
void UserSettings::setDavoziToken(const std::string& token)
{
    engine::mainQueue().async([token] { storeToken(token); });
}

// Both places must go, since getDavoziToken falls back from one to the other.
void UserSettings::removeDavoziToken()
{
    DAVOZI_TOKEN_ENCRYPTED.remove();
    DAVOZI_TOKEN_IN_THE_CLEAR.remove();
}

}
