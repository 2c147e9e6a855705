#pragma once

#include "game/platform/Singleton.h"
#include "game/platform/sound/voices/VoiceLines.h"

namespace korvan {

class Unit2;
class UnitVoiceMaster;

// The units' own lines, one at a time, unless the player has switched them off.
class UnitVoiceEngine : public Singleton<UnitVoiceEngine> {
public:
    UnitVoiceEngine() { enableUnitVoice(); }

    // Takes a local path, where `sayRandomly` takes asset names.
    void say(const std::string& path) const;
    void sayRandomly(const AssetToken& token, const VoiceLines& lines) const;

    // Reads the player's setting again.
    void enableUnitVoice();
    void disableUnitVoice() { unitVoiceEnabled = false; } // for a quest that wants none
    bool isUnitVoiceEnabled() const { return unitVoiceEnabled; }

    static void getRequiredContentAssets(AssetNames& names, const std::shared_ptr<Unit2>& unit);
    static void getRequiredContentAssets(AssetNames& names, const std::shared_ptr<UnitVoiceMaster>& voices);
    static void getRequiredContentAssetsByPath(AssetNames& names, const VoiceLines& lines)
    {
        addLines(names, { lines });
    }

private:
    bool unitVoiceEnabled = true;
};

}
