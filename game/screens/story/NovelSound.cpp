/*
 * Sets the music and the bike's engine volume around a story. A voiced story lowers the music at
 * its start and looks ahead in the quest, and the end raises it again unless the story after it is
 * voiced too. Music actions in between use the volume that the start has chosen, so startFullVoice
 * has to come before them.
 */
#include "game/screens/story/NovelSound.h"

#include "engine/base/Log.h"
#include "game/assets/assetPath.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/master/music/MusicMaster.h"
#include "game/master/quests/QuestMaster.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/BikeSoundController.h"
#include "game/platform/sound/SoundCore.h"
#include "game/screens/story/NovelLayer.h"
#include "game/screens/story/script/NovelAction.h"

namespace korvan {

namespace {

constexpr float VOICED_MUSIC_VOLUME = 0.6f;

}

// Between two voiced stories of a quest the music stays low.
void NovelSound::startFullVoice(const std::string& novelId, const std::shared_ptr<BikeQuest>& quest)
{
    isFullVoice = true;
    lowerMusic();
    // Without a quest there is nothing to look ahead to, and the volume is restored at the end.
    if (quest && quest->getQuestMaster())
        restoresVolume =
            !NovelLayer::hasFullVoice(BikeState::getInstance()->findStoryAfter(*quest->getQuestMaster(), novelId));
}

void NovelSound::stopVoices()
{
    SoundCore::getInstance()->removeSoundContainer(SoundCore::STORY_VOICE);
}

void NovelSound::finish()
{
    if (restoresVolume)
        raiseMusic();
    setBikeVolume(1);
}

void NovelSound::playMusic(const AssetToken& token, const NovelAction& action)
{
    // An action aimed at the bike only turns its engine up or down, even where changesMusic is
    // false.
    if (action.getTarget() == novel::Target::BIKE)
        return setBikeVolume(action.getToggleValue() ? 1 : 0);
    if (!changesMusic)
        return;

    BgmEngine& music = *BgmEngine::getInstance();
    const float volume = isFullVoice ? VOICED_MUSIC_VOLUME : 1;
    // Without a second value the first is the path of a music file; otherwise the second names a
    // row of the MusicMaster.
    if (action.getValue2().empty())
        return music.play(assetPath(token, action.getValue()), volume);
    if (const auto row = getNamed<MusicMaster>(action.getValue2()); row && !row->getPath().empty())
        return music.play(token, row, volume);
    engine::logWarning("A story names the unknown music {}", action.getValue2());
}

void NovelSound::lowerMusic()
{
    BgmEngine::getInstance()->changeVolume(VOICED_MUSIC_VOLUME, 0.5f);
}

void NovelSound::raiseMusic()
{
    BgmEngine::getInstance()->changeVolume(1, 2);
}

void NovelSound::setBikeVolume(float volume)
{
    if (const auto controller = bike.lock())
        controller->setBikeEngineVolume(volume);
}

}
