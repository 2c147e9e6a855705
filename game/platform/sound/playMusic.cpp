/*
 * Hands BgmEngine a music row or a file's asset path. The row wins when both are named; the result
 * doesn't tell whether anything really plays.
 */
#include "game/platform/sound/playMusic.h"

#include "game/assets/assetPath.h"
#include "game/master/music/MusicMaster.h"
#include "game/platform/sound/BgmEngine.h"

namespace korvan {

bool playMusic(const AssetToken& token, const std::string& masterId, const std::string& file)
{
    if (!masterId.empty())
        BgmEngine::getInstance()->play(token, MusicMaster::get(masterId));
    else if (!file.empty())
        BgmEngine::getInstance()->play(assetPath(token, file));
    return !masterId.empty() || !file.empty();
}

}
