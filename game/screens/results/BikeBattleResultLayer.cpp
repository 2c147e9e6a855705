/*
 * Leads the player through the result of a solo run as a chain of states. Each step first enters a
 * state in which taps do nothing, plays its panel, and gives it a callback that names the next
 * state: waitIn leaves that state for a tap to carry out, goOnTo carries it out at once. The order
 * is player, units, rewards, missions, friendship, warnings and the end, and steps with nothing to
 * show pass straight on. The panels never touch the header themselves but report amounts through
 * callbacks, and one title label is shared by the steps.
 */
#include "game/screens/results/BikeBattleResultLayer.h"

#include "engine/actions/Actions.h"
#include "engine/text/Label.h"
#include "game/app/openScreen.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/base/sortedByNumber.h"
#include "game/battle/rules/BattleResultManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/results/friends/BikeResultFriendDialog.h"
#include "game/screens/results/missions/BikeResultEventPointMissionLayer.h"
#include "game/screens/results/missions/BikeResultMissionLayer.h"
#include "game/screens/results/missions/makeMissionPages.h"
#include "game/screens/results/player/BikeResultUserLayer.h"
#include "game/screens/results/rewards/BikeResultRewardListLayer.h"
#include "game/screens/results/shared/describeQuest.h"
#include "game/screens/results/units/BikeResultUnitLayer.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/UIUtil.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/LineMessageNode.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "game/userdata/quests/MissionData.h"
#include "game/userdata/quests/QuestSupporter.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

enum Tag { TITLE = 1, QUEST_NAME = 3 };
// LAYOUT_Z orders the layout within this layer; the others order the panels within the layout.
enum Z { USER_Z = 1, UNIT_Z, REWARD_Z, HEADER_Z, LAYOUT_Z = 3 };

constexpr int DIMMED = 127;
constexpr float FADE_SECONDS = 0.16f;
constexpr int DUEL_GIVEN_UP = 7;

// The pages get the missions ordered by id, whatever order the manager holds them in.
ResultMissionPage::Missions getMissionsById()
{
    return sortedByNumber(BattleResultManager::getInstance()->getMissions(), &MissionData::getMissionId);
}

}

void BikeBattleResultLayer::getRequiredAssets(AssetNames& files)
{
    addFilesOf<ResultHeader, CommonDialog, LineMessageNode, BikeResultFriendDialog, BikeResultUserLayer,
        BikeResultMissionLayer, BikeResultEventPointMissionLayer, BikeResultRewardListLayer, BikeResultUnitLayer>(
        files);
    addAssets(files, Resources::Layout::BikeResultTitle);
}

void BikeBattleResultLayer::getRequiredContentAssets(AssetNames& files, const Quest& quest)
{
    BikeResultFriendDialog::getRequiredContentAssets(files, quest);
    BikeResultRewardListLayer::getRequiredContentAssets(files, quest);
    BikeResultUnitLayer::getRequiredContentAssets(files, quest);
}

bool BikeBattleResultLayer::init(const AssetToken& granted, Quest finished)
{
    token = granted;
    quest = std::move(finished);
    layout = loadLayout(token, Resources::Layout::BikeResultTitle);
    layout->setPositionX(ScreenResolution::getOffsetXForSuperWideScreen());
    addChild(layout, LAYOUT_Z);
    title = layout->child<Label>(TITLE);
    layout->write(QUEST_NAME, describeQuest(*quest));
    header.emplace(token, *quest);
    layout->addChild(header->getNode(), HEADER_Z);

    addPanels();
    // Training has no mission pages. The list then stays empty, and startMissions passes on to the
    // friendship step.
    if (!BikeState::getInstance()->getIsTrainingMode())
        setupMissionLayer();
    const auto onTapped = [this](const Touch&) {
        goNext();
        return true;
    };
    // The touch is claimed in every state, also where goNext does nothing, so that it doesn't
    // reach what lies below.
    addListener({ .swallows = true, .onBegan = onTapped });
    setVisible(false);
    return true;
}

void BikeBattleResultLayer::addPanels()
{
    const bool isTraining = BikeState::getInstance()->getIsTrainingMode();
    const auto grant = [this](int hc, int sc1, int sc2) { header->grant(hc, sc1, sc2); };
    userPanel = layout->add(BikeResultUserLayer::create(token, quest, isTraining), USER_Z);
    unitPanel = layout->add(BikeResultUnitLayer::create(token, quest, isTraining), UNIT_Z);
    rewardList = layout->add(BikeResultRewardListLayer::create(token, quest), REWARD_Z);
    userPanel->setUpdateUserInfoCallback([this](int level, int experience, int stamina, int hc, int sc1, int sc2) {
        header->update(level, experience, stamina, hc, sc1, sc2);
    });
    rewardList->setUpdateRewardCallback(grant);
}

void BikeBattleResultLayer::setupMissionLayer()
{
    const auto pages =
        makeMissionPages<BikeResultMissionLayer, BikeResultEventPointMissionLayer>(token, *quest, getMissionsById());
    for (const auto& page : pages) {
        page->setUpdateMissionRewardCallback([this](int hc, int sc1, int sc2) { header->grant(hc, sc1, sc2); });
        // The size is read before the page is added to the list, so the first page lies at 4, the
        // second at 5. The layout holds the pages; missionPages has plain pointers to them.
        layout->addChild(page, HEADER_Z + static_cast<int>(missionPages.size()));
        missionPages.push_back(page);
    }
}

// The title starts together with the dimming and doesn't wait for it. onShown comes after 0.16 s,
// while the player's panel starts after 0.32 s, when the title has moved in and been held. A fixed
// party has no units to show, so the tap after the panel leads straight to the rewards.
void BikeBattleResultLayer::show(Callback onShown)
{
    setVisible(true);
    setOpacity(0);
    runAction(sequence({ fadeTo(FADE_SECONDS, DIMMED), call([onShown] { callIfSet(onShown); }) }));
    setStringAndFadeIn(tableText("bike_result_title_clear"), [this] {
        userPanel->startAnimation(
            waitIn(quest->getQuestMaster()->hasFixedParty() ? State::WAIT_START_REWARD : State::WAIT_START_UNIT));
    });
}

void BikeBattleResultLayer::hide(Callback onHidden)
{
    // The action needs its full name, since hide alone would mean this method.
    runAction(sequence({ fadeOut(FADE_SECONDS), engine::actions::hide(), call([onHidden] { callIfSet(onHidden); }) }));
}

// The fade starts from where the label stands, so an earlier fade-out must have ended and put it
// back. The steps see to that by waiting for a panel's end animation in between.
void BikeBattleResultLayer::setStringAndFadeIn(const std::string& text, Callback onShown)
{
    title->setString(text);
    playFadeInAnimation(title, 0, std::move(onShown));
}

void BikeBattleResultLayer::fadeOutTitle()
{
    playFadeOutAnimation(title);
}

// The next tap does what that state says.
BikeBattleResultLayer::Callback BikeBattleResultLayer::waitIn(State next)
{
    return [this, next] { state = next; };
}

BikeBattleResultLayer::Callback BikeBattleResultLayer::goOnTo(State next)
{
    // The state is set before the step runs, because the step sets its own and may already have
    // moved on when it returns.
    return [this, next] {
        state = next;
        goNext();
    };
}

// States without a step are those in which something plays.
void BikeBattleResultLayer::goNext()
{
    switch (state) {
    // The first state. Until the player's panel calls back, taps are handed to it.
    case State::USER: return userPanel->goNext();
    case State::WAIT_START_UNIT: return startUnits();
    case State::WAIT_START_REWARD: return startRewards();
    case State::WAIT_START_MISSION: return endRewards();
    case State::MISSION_CHECK: return startMissions();
    case State::MISSION_END: return endMissions();
    case State::SUPPORTER: return offerFriendship();
    case State::RANKING_END_WARNING: return warnOfRankingEnd();
    case State::DEATH_PARTY_END_WARNING: return warnOfDuelEnd();
    case State::END: return finish();
    default: return;
    }
}

void BikeBattleResultLayer::startUnits()
{
    state = State::UNIT;
    fadeOutTitle();
    MenuSound::play(MenuSound::DECIDE01);
    userPanel->playEndAnimation([this] {
        setStringAndFadeIn(tableText("bike_result_title_clear"),
            [this] { unitPanel->startAnimation(waitIn(State::WAIT_START_REWARD)); });
    });
}

// The panel that is left is the player's when a fixed party rode, since that has no units to show.
void BikeBattleResultLayer::startRewards()
{
    state = State::REWARD;
    fadeOutTitle();
    const auto start = [this] {
        // Without rewards there is no title, no sound and no tap to wait for: the list calls back
        // and endRewards follows by itself.
        if (rewardList->rewardIsEmpty())
            return rewardList->startAnimation(goOnTo(State::WAIT_START_MISSION));
        setStringAndFadeIn(tableText("bike_result_title_clear_reward"),
            [this] { rewardList->startAnimation(waitIn(State::WAIT_START_MISSION)); });
    };
    if (!rewardList->rewardIsEmpty())
        MenuSound::play(MenuSound::DECIDE01);
    if (quest->getQuestMaster()->hasFixedParty())
        userPanel->playEndAnimation(start);
    else
        unitPanel->playEndAnimation(start);
}

void BikeBattleResultLayer::endRewards()
{
    state = State::MISSION;
    // With an empty list the title is already gone since startRewards, so it isn't faded out
    // again.
    if (!rewardList->rewardIsEmpty()) {
        fadeOutTitle();
        MenuSound::play(MenuSound::DECIDE01);
    }
    // Has to be noted now, because endMissions shortens the list and a single page left could
    // otherwise not be told from a single page in all.
    isMissionPaged = missionPages.size() > 1;
    rewardList->playEndAnimation(goOnTo(State::MISSION_CHECK));
}

// The last of several pages keeps the title of those before.
void BikeBattleResultLayer::startMissions()
{
    // With three pages, the first two bring their titles, and the third, the only one left while
    // isMissionPaged is true, starts under the title of the second. A page that was alone from the
    // start does bring its title.
    state = State::MISSION_SHOW;
    if (missionPages.empty())
        return goOnTo(State::SUPPORTER)();
    ResultMissionPage* page = missionPages.front();
    const auto start = [this, page] { page->startAnimation(waitIn(State::MISSION_END)); };
    if (isMissionPaged && missionPages.size() == 1)
        return start();
    setStringAndFadeIn(page->getTitle(), start);
}

void BikeBattleResultLayer::endMissions()
{
    state = State::IDLE;
    MenuSound::play(MenuSound::DECIDE01);
    ResultMissionPage* page = missionPages.front();
    // A page stays in the list while it is shown and leaves it here, so that startMissions finds
    // the next one in front.
    missionPages.pop_front();
    page->playEndAnimation(goOnTo(State::MISSION_CHECK));
}

void BikeBattleResultLayer::offerFriendship()
{
    // From here to the end, taps do nothing. If there is no dialog, no warning and no overflow to
    // tell, the steps call one another directly and the layer begins to fade within this same
    // call.
    state = State::WAIT_END;
    fadeOutTitle();
    MenuSound::play(MenuSound::DECIDE01);
    const auto& supporter = quest->getSupporter();
    // Asked for only after a real run with a supporter who has an id and isn't a strong one.
    if (!supporter || supporter->getID().empty() || supporter->isStrongSupporter()
        || BikeState::getInstance()->getIsTrainingMode())
        return goOnTo(State::RANKING_END_WARNING)();

    const auto dialog = BikeResultFriendDialog::create(token, quest);
    dialog->setDismissedCallback(whileAlive(this, goOnTo(State::RANKING_END_WARNING)));
    dialog->setUpdateSupporterRewardCallback([this](int hc, int sc1, int sc2) { header->grant(hc, sc1, sc2); });
    dialog->show();
    header->showLatestInfo();
}

// A ranking may have closed during the run.
void BikeBattleResultLayer::warnOfRankingEnd()
{
    // Stays silent for a quest without a ranking, for the memory scenario, and while the ranking's
    // result is available.
    state = State::WAIT_END;
    if (quest->getRankingMaster() && quest->getScenarioId() != ScenarioMaster::QUEST_MEMORY_SCENARIO_ID
        && !quest->getRankingResultAvailable())
        return warn("bike_bike_result_ranking_end", State::DEATH_PARTY_END_WARNING);
    goOnTo(State::DEATH_PARTY_END_WARNING)();
}

void BikeBattleResultLayer::warnOfDuelEnd()
{
    state = State::WAIT_END;
    const auto duel = UserData::getInstance()->getDeathPartyCurrent();
    // The text depends on the host too: the key ends in 7, an underscore and the host's value.
    if (duel && duel->getMatchingStatus() == DUEL_GIVEN_UP)
        return warn(fmt::format("bike_bike_result_death_party_end_{}_{}", DUEL_GIVEN_UP, duel->getHost()), State::END);
    goOnTo(State::END)();
}

void BikeBattleResultLayer::warn(const std::string& textKey, State next)
{
    // The next step hangs on the dialog being closed, and the dialog may outlast this layer, hence
    // whileAlive.
    CommonDialog::createNotice(token, tableText(textKey), whileAlive(this, goOnTo(next)))->show();
}

void BikeBattleResultLayer::finish()
{
    state = State::IDLE;
    header->showLatestInfo();
    // The callback is taken out of the member, so it can't be called a second time; if none was
    // set, hide copes with an empty one.
    const auto leave = [this] { hide(std::exchange(onFinished, nullptr)); };
    // What the player had no room for is told line by line first, and the layer fades after the
    // last line.
    const auto lines = header->describeOverflow();
    if (lines.empty())
        return leave();
    LineMessageNode::playEach(token, this, nullptr, lines, leave, UIUtil::KEEP_LINE_MESSAGE_DURATION);
}

}
