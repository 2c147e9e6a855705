#pragma once

#include "engine/base/Ref.h"
#include "game/assets/AssetToken.h"

namespace korvan {

class BikeQuest;
class BikeSoundController;
class NovelAction;

// What is heard beside a story's lines: the music, which is low where the lines are spoken, and the bike below it.
class NovelSound {
public:
    void startFullVoice(const std::string& novelId, const std::shared_ptr<BikeQuest>& quest);
    static void stopVoices();
    void finish();

    // Does what a "music" action says.
    void playMusic(const AssetToken& token, const NovelAction& action);
    static void lowerMusic();
    static void raiseMusic();

    engine::WeakRef<BikeSoundController> bike;
    bool changesMusic = true;

private:
    void setBikeVolume(float volume);

    bool isFullVoice = false;
    bool restoresVolume = true;
};

}
