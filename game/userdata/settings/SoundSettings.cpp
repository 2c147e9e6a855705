// The settings that reach into the sound.
#include "game/userdata/settings/UserSettings.h"

#include "game/master/music/MusicOptionMaster.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/SoundVolumeManager.h"
#include "game/userdata/clock/Time.h"

#include <algorithm>

namespace korvan {

namespace {
constexpr float NO_FADE = 0;
}

void UserSettings::setIsMuteSe(bool muted)
{
    // Stored before the manager is called, so that its update runs with the new flag in place.
    settings::IS_MUTE_SE.set(muted);
    SoundVolumeManager::getInstance()->updateSoundStateWithPlayerCheck();
}

void UserSettings::setIsMuteBgm(bool muted)
{
    settings::IS_MUTE_BGM.set(muted);
    SoundVolumeManager::getInstance()->updateSoundStateWithPlayerCheck();
    // The music engine is told as well, after the general update: muting or playing takes effect
    // with a fade of 0.
    if (muted)
        BgmEngine::getInstance()->mute(NO_FADE);
    else
        BgmEngine::getInstance()->play(NO_FADE);
}

int UserSettings::getUnplayMusicCount()
{
    const auto options = MusicOptionMaster::getCurrent(Time::getInstance()->getCurrentTime());
    // Counts the options current now whose played flag is unset: five options with three played
    // give 2.
    return int(std::ranges::count_if(options, [](const auto& option) { return !getIsPlayMusic(option->getId()); }));
}

}
