#pragma once

#include "game/assets/AssetToken.h"
#include "game/platform/Singleton.h"

namespace korvan {

// The lines that go with the orders on the home screen, whatever the setting for unit voices says.
class HomeOrderVoiceEngine : public Singleton<HomeOrderVoiceEngine> {
public:
    void say(const AssetToken& token, const std::string& name) const;
};

}
