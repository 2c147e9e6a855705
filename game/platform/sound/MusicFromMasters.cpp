// The ways of BgmEngine that start from a row of the music tables.
#include "engine/base/Log.h"
#include "game/assets/AssetFileUtils.h"
#include "game/master/music/MusicMaster.h"
#include "game/master/music/MusicOptionMaster.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/SoundFiles.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

void BgmEngine::play(
    const AssetToken& token, const std::shared_ptr<MusicMaster>& music, float volume, float fadeOutSeconds)
{
    if (!music)
        return;
    quickName.clear();
    play(resolveSound(token, music->getPath()), true, music->getStartFrame(), music->getLoopStartFrame(),
        music->getLoopEndFrame(), volume, fadeOutSeconds);
}

// An unknown option, a missing music row and an empty path all end in the log line, and whatever
// plays now is left alone.
void BgmEngine::playDefaultBGM(bool quick)
{
    const std::string optionId = UserSettings::getMusicOptionMasterId();
    const auto option = MusicOptionMaster::get(optionId);
    const auto music = option ? getNamed<MusicMaster>(option->getMusicMasterId()) : nullptr;
    if (!music || music->getPath().empty())
        return engine::logWarning("The home has no music for option \"{}\"", optionId);

    prepareAndPlay(music->getPath(), quick);
}

// Each call takes the next number, and its callback goes on only while that number is still the
// latest. If calls 7 and 8 overlap, 7 does nothing when its file is ready, even if it comes last.
// The name is captured by copy, as the caller's string may be gone by then.
void BgmEngine::prepareAndPlay(const std::string& name, bool quick)
{
    AssetFileUtils::prepareAssets({ name }, [=, this, request = ++musicRequests](const AssetToken& token) {
        if (request != musicRequests)
            return;
        if (quick)
            playQuickly(resolveSound(token, name));
        else
            play(resolveSound(token, name));
    });
}

}
