#pragma once

#include "game/master/owned/Unit2.h"
#include "game/screens/units/book/UnitProfileRowsLayer.h"

namespace korvan {

class ProfileVoiceMaster;

// The tab of what a unit says: a line for each occasion. Every tap on it plays the next of that occasion's voices, once
// the player has owned the unit.
class UnitProfileVoiceLayer : public UnitProfileRowsLayer {
public:
    static engine::Ref<UnitProfileVoiceLayer> create(const AssetToken& token)
    {
        return engine::create<UnitProfileVoiceLayer>(token);
    }
    static void getRequiredContentAssets(AssetNames& files, const std::shared_ptr<ProfileVoiceMaster>& voices);

    // `onTapped` follows every tap on a line, whether or not it plays.
    void setProfileVoice(const std::shared_ptr<ProfileVoiceMaster>& master, FastScrollView* scroll, Callback onTapped,
        Unit2::GAINED_PROFILE_STATUS status);

private:
    // Kept here, since a line that is shown anew forgets.
    struct Voices {
        std::vector<std::string> names;
        size_t next = 0;
    };

    void say(Voices& voices);

    std::vector<Voices> voicesByRow;
};

}
