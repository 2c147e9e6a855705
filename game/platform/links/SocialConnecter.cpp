/*
 * Passes texts for other apps to static methods of the host activity. Nothing comes back, so a
 * caller can't tell whether the text was sent.
 */
#include "game/platform/links/SocialConnecter.h"

#include "game/platform/host/HostActivity.h"

namespace korvan {

void SocialConnecter::sendLine(const std::string& text)
{
    activity::call("sendLine", "(Ljava/lang/String;)V", text);
}

void SocialConnecter::sendTwitter(const std::string& text)
{
    activity::call("sendTwitter", "(Ljava/lang/String;)V", text);
}

void SocialConnecter::sendFacebook(const std::string& text)
{
    activity::call("sendActionSend", "(Ljava/lang/String;)V", text);
}

void SocialConnecter::sendMail(const std::string& subject, const std::string& body)
{
    activity::call("sendMail", "(Ljava/lang/String;Ljava/lang/String;)V", subject, body);
}

void SocialConnecter::sendMail(const std::string& address, const std::string& subject, const std::string& body)
{
    // The same Java name as above: the third String in the signature picks the overload that takes
    // an address first.
    activity::call("sendMail", "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;)V", address, subject, body);
}

}
