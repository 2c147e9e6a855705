#pragma once

#include <string>

namespace korvan {

// Hands a text to another app of the phone for the player to send.
class SocialConnecter {
public:
    static void sendLine(const std::string& text);
    static void sendTwitter(const std::string& text);
    static void sendFacebook(const std::string& text); // opens the system's share sheet
    static void sendMail(const std::string& subject, const std::string& body);
    static void sendMail(const std::string& address, const std::string& subject, const std::string& body);
};

}
