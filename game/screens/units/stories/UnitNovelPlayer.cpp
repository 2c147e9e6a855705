/*
 * Plays a unit's story and sees to what follows it. `play` fetches the files, `start` puts the
 * novel on the running scene, and `finish` either ends at once for a story already read or tells
 * the server of the first reading. After that reading the rewards are told line by line, then
 * newly released stories, and only then does the caller's `onComplete` run. Failures on the way
 * lead to `onReadFailed` instead. The steps are asynchronous, so callbacks that use the player are
 * wrapped in `whileAlive`.
 */
#include "game/screens/units/UnitNovelPlayer.h"

#include "engine/scene/Director.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/CurrencyUtil.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/master/profiles/UnitNovelMaster.h"
#include "game/master/profiles/UnitProfileMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/home/HomeMusic.h"
#include "game/screens/story/NovelLayer.h"
#include "game/screens/story/playStory.h"
#include "game/screens/units/UnitNovelReleaseLineMessageNode.h"
#include "game/screens/units/stories/storyRewards.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/removeAndForget.h"
#include "game/ui/widgets/LineMessageNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/stories/UnitNovelBook.h"

namespace korvan {

using namespace engine;

namespace {

constexpr float SECONDS_PER_REWARD = 3 * UIUtil::KEEP_LINE_MESSAGE_DURATION;

// Searches the profiles for the first that lists the story, and gives an empty string if none
// does.
std::string getNameOfReader(const std::string& storyId)
{
    for (const auto& profile : UnitProfileMaster::getAll(false)) {
        if (std::ranges::count(profile->getUnitNovelMasterIds(), storyId) > 0)
            return rows::Unit::find(profile->getId()).name();
    }
    return "";
}

}

// What one playback needs from start to end. Each asynchronous step copies it, so nothing hangs on
// the arguments of `play` after that call has returned.
struct UnitNovelPlayer::Play {
    Story story;
    Callback onComplete;
    Callback onReadFailed;
};

UnitNovelPlayer::UnitNovelPlayer(AssetToken token)
    : token(std::move(token))
{
}

void UnitNovelPlayer::getRequiredAssets(AssetNames& files)
{
    LineMessageNode::getRequiredAssets(files);
}

void UnitNovelPlayer::getRequiredContentAssets(AssetNames& files)
{
    HomeMusic::getChosenMusicAssets(files);
}

void UnitNovelPlayer::play(const Story& story, Callback onComplete, Callback onReadFailed)
{
    // A story without a novel fails at once, before any files are asked for.
    if (!NovelLayer::exists(story->getNovelId()))
        return callIfSet(onReadFailed);
    AssetNames files;
    NovelLayer::getRequiredContentAssets(files, story->getNovelId());
    const Play play{ story, std::move(onComplete), std::move(onReadFailed) };
    AssetFileUtils::prepareAssets(
        files, whileAlive(this, [this, play](const AssetToken& granted) { start(granted, play); }));
}

void UnitNovelPlayer::start(const AssetToken& granted, const Play& play)
{
    constexpr bool NEVER_SKIPS = true;
    const auto onStatus = whileAlive(this, [this, play](NovelLayer::StatusCommand status) {
        if (status == NovelLayer::FINISHED)
            finish(play);
    });
    const auto layer = NovelLayer::create(granted, play.story->getNovelId(), onStatus, NEVER_SKIPS);
    if (!layer)
        return callIfSet(play.onReadFailed);
    // The layer stays up after the last page and covers the scene while the server is asked. So
    // each way out, read before, answered or failed, must take it away with `removeAndForget`.
    layer->setRemovesItself(false);
    novelLayer = runningScene()->add(layer, ZOrder::LOADING);
    holdBackKey(*layer);
    layer->playNovel();
}

void UnitNovelPlayer::finish(const Play& play)
{
    HomeMusic::play(token, true);
    // A story that was read before brings no request and no reward lines.
    if (!UnitNovelBook::isRead(play.story->getId()))
        return sendReadRequest(play);
    removeAndForget(novelLayer);
    callIfSet(play.onComplete);
}

// The answer holds the new amounts, so whether a reward was too much is worked out from the old ones.
void UnitNovelPlayer::sendReadRequest(const Play& play)
{
    const long sc1Before = UserData::getInstance()->getSC();
    const long sc2Before = UserData::getInstance()->getSC2();
    auto request = std::make_shared<GameServerRequest>("unit_novel/read");
    request->addParam("unit_novel_master_id", play.story->getId());
    // `play` is a reference here, but `[=]` copies what it refers to, along with the two old
    // amounts, so they are still there when the answer comes.
    LoadingLayer::send(request,
        whileAlive(this,
            [=, this](GameServerRequest&) {
                removeAndForget(novelLayer);
                showRewards(getRewardLines(*play.story, sc1Before, sc2Before), play.onComplete);
            }),
        whileAlive(this, [=, this](GameServerRequest& failed) {
            removeAndForget(novelLayer);
            // The caller hears of the failure whatever value the error handling passes on.
            failed.handleErrors([play](bool) { callIfSet(play.onReadFailed); });
        }));
}

std::vector<std::string> UnitNovelPlayer::getRewardLines(
    const UnitNovelMaster& story, long sc1Before, long sc2Before) const
{
    using Type = UnitNovelReward::RewardType;
    // Holds one line for each kind of reward, in the order of the reward's own list, and perhaps
    // one more about the reader.
    std::vector<std::string> lines;
    const auto reward = story.getReward();
    for (const Type type : reward->getRewardTypeList()) {
        // Only going past the cap counts. If the cap were 1000, 990 and a reward of 20 would make
        // 1010 and give the "over" text, while a reward of 10 would reach 1000 and be described as
        // usual.
        if (type == Type::SC1 && sc1Before + reward->getSc1() > CurrencyUtil::MAX_SC1)
            lines.push_back(tableText("common_shizuku_is_over"));
        else if (type == Type::SC2 && sc2Before + reward->getSc2() > CurrencyUtil::MaxSc2())
            lines.push_back(tableText("common_chip_is_over"));
        else
            lines.push_back(storyRewards::describe(*reward, type, "unit_novel_receive_reward_"));
    }
    // Comes last, and only in museum playback when a profile lists the story.
    if (const std::string reader = isMuseumPlayback ? getNameOfReader(story.getId()) : ""; !reader.empty())
        lines.push_back(tableText("unit_novel_reread_unit_novel_info", reader));
    return lines;
}

// The scene takes no touch until all has been told.
void UnitNovelPlayer::showRewards(const std::vector<std::string>& lines, const Callback& onComplete)
{
    const Ref<Scene> scene = runningScene();
    scene->setListenersPausedInSubtree(true);
    // Holds the scene weakly, so that waiting for the messages does not keep it alive. It wakes
    // the very scene that was paused, even if `onComplete` has brought another one to the front,
    // so each path through the messages must end in `goOn`.
    const Callback goOn = [onComplete, paused = weak(scene)] {
        callIfSet(onComplete);
        if (const auto left = paused.lock())
            left->setListenersPausedInSubtree(false);
    };
    showLineMessages(lines, [goOn] {
        // The release conditions are worked through before `announce`, so that stories opened by
        // this reading can be told of at once.
        UserData::getInstance()->setUnitNovelReleaseStatusByReleaseConditionQueue();
        UnitNovelReleaseLineMessageNode::announce(goOn);
    });
}

// Shows the first line and calls itself with the rest, so the sound comes with every line. Two
// lines make three calls, the last of which finds the list empty and runs `onShown`, which must
// therefore be set.
void UnitNovelPlayer::showLineMessages(std::vector<std::string> lines, const Callback& onShown)
{
    if (lines.empty())
        return onShown();
    const std::string line = lines.front();
    lines.erase(lines.begin());
    MenuSound::play(MenuSound::DECIDE02);
    LineMessageNode::playEach(token, runningScene(), nullptr, { line },
        whileAlive(this, [=, this] { showLineMessages(lines, onShown); }), SECONDS_PER_REWARD);
}

}
