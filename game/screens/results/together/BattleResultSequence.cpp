/*
 * Shows the result of a shared run as a queue of stages and then leads out of it. The constructor
 * fills the queue, and start() begins to play it once the scene's opening animation is over.
 * playNext() takes a stage off, has it make its panel and shows it under its title; the panel then
 * rests until onTapped(), or goes by itself, and leave() brings on the next. When the queue is
 * empty, finish() and sayGoodBye() show the closing messages, leave the room and go on to the next
 * scene. Many callbacks hold a bare `this`, so the sequence has to outlive its panels.
 */
#include "game/screens/results/together/BattleResultSequence.h"

#include "game/app/openScreen.h"
#include "game/base/StringResource.h"
#include "game/battle/rules/BattleResultManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/master/quests/QuestMaster.h"
#include "game/screens/results/BattleResultScene.h"
#include "game/screens/results/missions/BikeResultEventPointMissionLayer.h"
#include "game/screens/results/missions/BikeResultMissionLayer.h"
#include "game/screens/results/missions/makeMissionPages.h"
#include "game/screens/results/player/BattleResultUserLayer.h"
#include "game/screens/results/rewards/BikeResultRewardListLayer.h"
#include "game/screens/results/together/BattleResultFriendLayer.h"
#include "game/screens/results/together/BattleResultMultiRewardLayer.h"
#include "game/screens/results/together/BattleResultMultiScoreLayer.h"
#include "game/screens/results/together/endSharedRun.h"
#include "game/screens/results/together/logResultStep.h"
#include "game/screens/results/units/BikeResultUnitLayer.h"
#include "game/ui/UIUtil.h"
#include "game/ui/widgets/LineMessageNode.h"

namespace korvan {

void BattleResultSequence::getRequiredAssets(AssetNames& files)
{
    addFilesOf<BattleResultScene, LineMessageNode, BattleResultMultiScoreLayer, BattleResultUserLayer,
        BattleResultUnitLayer, BattleResultRewardLayer, BattleResultMultiRewardLayer, BattleResultFriendLayer,
        BattleResultMissonLayer, BattleResultEventPointMissionLayer>(files);
}

void BattleResultSequence::getRequiredContentAssets(AssetNames& files, const BattleResultParams& params)
{
    BattleResultScene::getRequiredContentAssets(files, params);
    BattleResultMultiScoreLayer::getRequiredContentAssets(files, params);
    BattleResultMultiRewardLayer::getRequiredContentAssets(files, params);
    BattleResultUnitLayer::getRequiredContentAssets(files, params.run.quest);
    BattleResultRewardLayer::getRequiredContentAssets(files, params.run.quest);
}

BattleResultSequence::BattleResultSequence(BattleResultScene& scene, AssetToken granted, Params shown)
    : scene(scene)
    , token(std::move(granted))
    , params(std::move(shown))
{
    // Keeps the method and not a panel, so a panel is made only when its stage's turn comes. What
    // makeRewards() and makeFriends() pay out therefore reaches the header at that point of the
    // story and not during construction.
    const auto add = [this](const char* name, const char* title, Panel (BattleResultSequence::*make)()) {
        stages.push_back({ name, tableText(title), [this, make] { return (this->*make)(); } });
    };
    add("RESULT_MULTI_SCORE", "bike_bike_multi_result_contribution", &BattleResultSequence::makeScores);
    add("RESULT_USER", "bike_result_title_clear", &BattleResultSequence::makeUser);
    add("RESULT_UNIT", "bike_result_title_clear", &BattleResultSequence::makeUnits);
    add("RESULT_REWARD", "bike_result_title_clear_reward", &BattleResultSequence::makeRewards);
    add("RESULT_MULTI_REWARD", "bike_bike_multi_result_reward", &BattleResultSequence::makeMultiRewards);
    // Without partners the stage stays in the queue, because makeFriends() still has something to
    // pay, but the empty name keeps it out of the log.
    add(params->partners.empty() ? "" : "RESULT_MULTI_FRIEND", "bike_bike_multi_result_friend_reward",
        &BattleResultSequence::makeFriends);
    // Meant for the friend stage, which is the last one here; a stage added between the two would
    // take the flag instead.
    stages.back().endsByItself = true;
    // It has no panel maker, so playNext() logs it and goes straight on.
    stages.push_back({ .name = "RESULT_MISSION_SWITCH" });
    addMissions();
}

// The last of several pages keeps the title of those before.
void BattleResultSequence::addMissions()
{
    const auto& missions = BattleResultManager::getInstance()->getMissions();
    // Made at once, unlike the other panels, because the number of pages decides how many stages
    // there are. If there are none, no stage is added.
    const auto pages = makeMissionPages<BattleResultMissonLayer, BattleResultEventPointMissionLayer>(
        token, *params->run.quest, missions);
    for (const auto& page : pages) {
        page->setUpdateMissionRewardCallback(grant());
        // Of three pages the first two bring their own titles and the third an empty one, so the
        // title of the second stays up. A single page is the last one too, but keeps its own
        // title, since no page came before it.
        const bool isLast = page == pages.back();
        const bool keepsTitle = isLast && pages.size() > 1;
        stages.push_back({
            .name = areForPoints(missions) ? "RESULT_EVENT_POINT" : "RESULT_MISSION",
            .title = keepsTitle ? "" : page->getTitle(),
            .makePanel = [page] { return page; },
            .hasNextPage = !isLast,
        });
    }
}

// The panels

std::function<void(int, int, int)> BattleResultSequence::grant() const
{
    return [this](int hc, int sc1, int sc2) { scene.getHeader().grant(hc, sc1, sc2); };
}

BattleResultSequence::Panel BattleResultSequence::makeScores()
{
    return params->scores.empty() ? nullptr : BattleResultMultiScoreLayer::create(token, *params);
}

BattleResultSequence::Panel BattleResultSequence::makeUser()
{
    const SharedResult& run = params->run;
    const auto panel =
        BattleResultUserLayer::create(token, { run.quest, run.isTrainingMode, run.clearTime }, params->assistHc);
    panel->setUpdateUserInfoCallback([this](int level, int experience, int stamina, int hc, int sc1, int sc2) {
        scene.getHeader().update(level, experience, stamina, hc, sc1, sc2);
    });
    return panel;
}

// A fixed party has no units of the player's.
BattleResultSequence::Panel BattleResultSequence::makeUnits()
{
    const SharedResult& run = params->run;
    if (run.quest->getQuestMaster()->hasFixedParty())
        return nullptr;
    return BattleResultUnitLayer::create(token, run.quest, run.isTrainingMode);
}

BattleResultSequence::Panel BattleResultSequence::makeRewards()
{
    const auto list = BattleResultRewardLayer::create(token, params->run.quest);
    // Has to be set before the empty case below, which starts the list without ever showing it.
    list->setUpdateRewardCallback(grant());
    if (!list->rewardIsEmpty())
        return list;
    list->startAnimation([] {}); // boxes that can't be shown have paid all the same
    return nullptr;
}

BattleResultSequence::Panel BattleResultSequence::makeMultiRewards()
{
    if (params->rewards.empty())
        return nullptr;
    return BattleResultMultiRewardLayer::create(
        token, *params, [this](int playerNr, auto onTop) { scene.jumpPlayer(playerNr, std::move(onTop)); });
}

// Whoever has gone can't be thanked, but their company has paid all the same.
BattleResultSequence::Panel BattleResultSequence::makeFriends()
{
    const bool isAlone = params->partners.empty();
    // With nobody left there is no panel to pay for first contacts, so they are paid here: 2
    // contacts and 300 from those who have gone give grant(2, 0, 300). With partners left it is
    // grant(0, 0, 300), and the panel gets the same callback for the rest.
    grant()(isAlone ? params->firstContacts : 0, 0, params->sc2OfGone);
    if (isAlone)
        return nullptr;
    const auto panel = BattleResultFriendLayer::create(token, params);
    panel->setUpdateFriendRewardCallback(grant());
    return panel;
}

// The story

void BattleResultSequence::start()
{
    enter("RESULT_START");
    scene.addmissionAnimation([this] {
        scene.visibleBlack(true);
        playNext();
    });
}

void BattleResultSequence::playNext()
{
    if (stages.empty())
        return finish();
    // Moved into a member because its name and flags are still needed when the panel's animation
    // ends and when the panel leaves.
    stage = std::move(stages.front());
    stages.pop_front();
    if (!stage.makePanel) {
        enter(stage.name);
        return playNext();
    }
    // Logged before the panel is made, so a stage with nothing to show has a start but no end:
    // with a fixed party RESULT_UNIT_START is followed directly by RESULT_REWARD_START.
    if (!stage.name.empty())
        enter(stage.name + "_START");

    const Panel panel = stage.makePanel();
    if (!panel)
        return playNext();
    if (stage.title.empty())
        return play(panel);
    // Once this method returns, the callback may be the panel's only owner until play() hands it
    // to the scene, so it holds a counted reference.
    scene.showTitle01(stage.title, [this, panel] { play(panel); });
}

void BattleResultSequence::play(const Panel& panel)
{
    scene.pushStateLayer(panel);
    // A plain pointer, since a panel that stored a counted reference to itself in its own callback
    // would never be freed.
    panel->startAnimation([this, panel = panel.get()] {
        if (stage.endsByItself)
            leave(*panel);
        else
            resting = panel;
    });
}

void BattleResultSequence::onTapped()
{
    // Emptied by the first tap, so that another one during the end animation can't leave the panel
    // twice. While a panel is still animating nothing rests, and a tap does nothing.
    if (ResultPanel* panel = std::exchange(resting, nullptr))
        leave(*panel);
}

void BattleResultSequence::leave(ResultPanel& panel)
{
    enter(stage.name + "_END");
    // A page with a successor skips its end animation, and the tap leads directly to the next
    // page.
    if (stage.hasNextPage)
        playNext();
    else
        panel.playEndAnimation([this] { playNext(); });
}

void BattleResultSequence::finish()
{
    enter("RESULT_IDLE");
    scene.hideName();
    scene.showTitle01("", [this] {
        LineMessageNode::playEach(
            token, &scene, nullptr, scene.getHeader().describeOverflow(ResultHeader::Limit::REACHED),
            [this] { sayGoodBye(); }, UIUtil::KEEP_LINE_MESSAGE_DURATION);
    });
}

void BattleResultSequence::sayGoodBye()
{
    enter("BEFORE_BYE_BYE");
    // Runs last, after the farewell animation. Both states are logged before the scene is left.
    const auto leaveScene = [this] {
        enter("RESULT_END");
        enter("END");
        leaveSharedResult(params->run);
    };
    // The server's answer comes later, and the callback uses the scene as well as this sequence,
    // which the scene owns; so it is tied to the scene's life.
    endSharedRun(params->run, engine::whileAlive(&scene, [this, leaveScene] {
        enter("GOOD_BYE");
        scene.visibleBlack(false);
        scene.goodByeAnimation(leaveScene);
    }));
}

void BattleResultSequence::enter(const std::string& stateName)
{
    // Stores the new state and passes on the old one in a single step, so the log forms a chain:
    // SWITCH_SCENE_END to RESULT_START, then RESULT_START to RESULT_MULTI_SCORE_START.
    logResultStep(std::exchange(state, stateName), stateName);
}

}
