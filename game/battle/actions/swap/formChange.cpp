#include "game/battle/actions/swap/formChange.h"

#include "engine/actions/Actions.h"
#include "game/assets/assetPath.h"
#include "game/master/music/MusicMaster.h"
#include "game/platform/sound/BgmEngine.h"

namespace korvan::formChange {

namespace {
constexpr float SINKING_SPEED = 20; // points a second
constexpr float SINKING_EASE = 2.5f;
}

engine::Ref<engine::Action> sinkTo(engine::Point rest, float way)
{
    using namespace engine::actions;
    return easeInOut(moveTo(std::max(way, 0.f) / SINKING_SPEED, rest), SINKING_EASE);
}

bool playMusic(const AssetToken& token, const std::string& masterId, const std::string& file)
{
    if (!masterId.empty())
        BgmEngine::getInstance()->play(token, MusicMaster::get(masterId));
    else if (!file.empty())
        BgmEngine::getInstance()->play(assetPath(token, file));
    return !masterId.empty() || !file.empty();
}

}
