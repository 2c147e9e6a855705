#pragma once

#include "game/platform/Singleton.h"
#include "game/platform/sound/voices/VoiceLines.h"

namespace korvan {

class ProfileVoiceMaster;

// The lines of the profile book. The player asked to hear them, so the setting for unit voices doesn't apply.
class ProfileVoiceEngine : public Singleton<ProfileVoiceEngine> {
public:
    static constexpr float BGM_FADE_OUT_DURATION = 0.5f;
    static constexpr float BGM_FADE_IN_DURATION = 0.5f;

    // Music that was silenced for a line stays silent until `offMuteBgm`.
    void say(const AssetToken& token, const std::string& name, bool muteBgm = false);
    void offMuteBgm();

    static void load(AssetNames& names, const VoiceLines& lines) { addLines(names, { lines }); }
    static void getRequiredContentAssets(AssetNames& names, const std::shared_ptr<ProfileVoiceMaster>& voices);
    static void getRequiredContentAssetsAtHome(AssetNames& names, const std::shared_ptr<ProfileVoiceMaster>& voices);

private:
    bool isBgmOn = true;
};

}
