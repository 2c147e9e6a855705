/*
 * Plays one story at a time over the run and reports its progress through two callbacks. Starting
 * a story removes the one before; a running number keeps late reports of the old one from reaching
 * the run. The room is told when reading begins and ends, in matching pairs.
 */
#include "game/battle/scene/run/BattleStories.h"

#include "game/app/SceneBase.h"
#include "game/base/callIfSet.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/scene/BattleRun.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/screens/story/NovelLayer.h"
#include "game/screens/story/NovelSheet.h"
#include "game/ui/removeAndForget.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

BattleStories::BattleStories(BattleRun& run)
    : run(run)
{
}

BattleStories::~BattleStories() = default;

void BattleStories::play(
    const StoryKind& kind, const std::string& id, const Callback& onFinished, const Callback& onClosed)
{
    remove();
    const auto onStatus = [=, this, story = count](NovelLayer::StatusCommand status) {
        // If this story is number 1 and another has started, count is 2 or more, and the report is
        // dropped.
        if (story != count)
            return;
        if (status == NovelLayer::FINISHED) {
            // Removed before the callback, which may therefore start the next story.
            remove();
            return callIfSet(onClosed);
        }
        if (kind.notesFullVoice)
            fullVoicePlayed = UserSettings::isStoryFullVoiceEnabled() && NovelLayer::hasFullVoice(id);
        callIfSet(onFinished);
    };

    novelLayer = id.empty() ? nullptr : NovelLayer::create(run.token, id, whileAlive(&run.scene, onStatus));
    // Both callbacks run before the state, the room or the sound is touched, so a missing story
    // leaves no trace in them.
    if (!novelLayer) {
        callIfSet(onFinished);
        return callIfSet(onClosed);
    }

    if (kind.state)
        run.enter(*kind.state);
    if ((isRoomTold = kind.tellsTheRoom))
        PhotonManager::getInstance()->sendReadingNovel(true);
    if (kind.endsTheRun) {
        run.ride->stopBikeSound();
        BgmEngine::getInstance()->stop(BgmEngine::USUAL_FADE_OUT);
        addBlackOverlay();
    }
    novelLayer->setEnableBGMChange(!run.hasLeaderSkillBgm);
    novelLayer->setBikeSoundController(run.layers.sound);
    run.scene.addChild(novelLayer, kind.endsTheRun ? BattleLayers::LAST_STORY : BattleLayers::STORY);
    novelLayer->playNovel();
}

void BattleStories::remove()
{
    ++count;
    if (std::exchange(isRoomTold, false))
        PhotonManager::getInstance()->sendReadingNovel(false);
    removeAndForget(novelLayer);
}

void BattleStories::addBlackOverlay()
{
    // Added once and kept: remove takes away only the story, and the battle stays dark.
    if (blackOverlay)
        return;
    blackOverlay = NovelSheet(run.token).createOverlay();
    run.scene.addChild(blackOverlay, BattleLayers::BLACK_OVERLAY);
}

}
