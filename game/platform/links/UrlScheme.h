#pragma once

#include "game/platform/Singleton.h"

#include <string>

namespace korvan {

// Opens addresses outside the game: web pages in the browser, other apps by their schemes.
class UrlScheme : public Singleton<UrlScheme> {
public:
    // A support page, with the parameters that tell it who is asking. Nothing without a scheme or a host.
    void open(const std::string& scheme, const std::string& host, const std::string& path) const;

    // True when something on the phone took the address.
    bool open(const std::string& url) const;

    // The same for an address of the partner app, which trusts only what carries our checksum.
    bool openDavozi(const std::string& url) const;

    // Whether a hand-over of two values comes from the partner app. From any thread.
    static bool isFromDavozi(const std::string& first, const std::string& second, const std::string& checksumText);
};

}
