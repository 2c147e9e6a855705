#pragma once

#include "game/platform/Singleton.h"

#include <string>

namespace korvan {

class ExternalAppUtil : public Singleton<ExternalAppUtil> {
public:
    // Not empty when the app of that URL scheme and package is installed.
    std::string getInstalledUrlScheme(const std::string& scheme, const std::string& package) const;
};

}
