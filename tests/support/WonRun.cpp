/*
 * Has the server pay a quest through the game's own requests and shows the result without a battle
 * being fought. win() comes first, because it fills the quest that showResult() hands to the
 * result layer. showResult() then sets the layer, the header that readHeader() reads, and the
 * callback that counts finished up. That counter is what lets rest() and tapThrough() stop before
 * their limits.
 */
#include "tests/support/WonRun.h"

#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/QuestStart.h"
#include "game/battle/scene/end/battleCalls.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/ui/header/HeaderNode.h"
#include "game/userdata/friends/Friend.h"
#include "game/userdata/friends/Supporter.h"
#include "game/userdata/quests/QuestSupporter.h"
#include "server/game/quests/QuestBooks.h"
#include "server/game/state/Friendships.h"
#include "tests/support/GameCalls.h"
#include "tests/support/Rider.h"

namespace support {

using namespace korvan;

namespace {

constexpr char SOUGHT_AFTER[] = "90010"; // a sample rider with as many friends as they can have
constexpr char RIVAL[] = "90001"; // one of the lowest grade

// Its back key is for dialogs only, as at the end of a battle.
class EmptyBattle : public SceneBase {
    void onAndroidBackKeyPressed() override
    {
        if (isShowingDialog())
            SceneBase::onAndroidBackKeyPressed();
    }
};

}

WonRun::WonRun(engine::Size display)
    : BattleScreen(display, "settled")
{
}

void WonRun::editPlayer(const Edit& edit)
{
    // The server is changed first, so that the answer to the call already holds the edit.
    server.editPlayer(edit);
    call("user_data");
}

bool WonRun::win(const std::string& questId, Help help)
{
    const auto start = QuestStart::of(questId);
    const auto me = Rider::withId(server, UserData::getInstance()->getID());
    me.act([&](server::Call& call) {
        server::openQuest(call, questId);
        server::befriend(call.player, call.findPlayer("90003"), call.now);
    });
    // Comes after the friendship is made and before the boxes are read, since front() needs a box
    // with somebody in it.
    call("quest/supporter");
    if (help == Help::FRIEND || help == Help::FORMER_FRIEND)
        start->supporter = std::make_shared<QuestSupporter>(UserData::getInstance()->getFriendBox().front());
    else if (help == Help::STRANGER)
        start->supporter = std::make_shared<QuestSupporter>(UserData::getInstance()->getSupporterBox().front());
    else if (help == Help::STRANGER_WITHOUT_ROOM)
        start->supporter = std::make_shared<QuestSupporter>(Supporter::get(SOUGHT_AFTER));

    // The supporter was picked while still a friend. Ending the friendship only now leaves the
    // device with a choice that the server no longer agrees with.
    if (help == Help::FORMER_FRIEND)
        me.act([&](server::Call& call) { server::unfriend(call.player, call.findPlayer(start->supporter->getID())); });

    if (start->scenario && start->scenario->getID() == ScenarioMaster::DEATH_PARTY_SCENARIO_ID)
        start->duelOpponentId = RIVAL;

    open(engine::create<EmptyBattle>());
    // The request is built once the supporter and the duel's opponent are set in start. If no
    // quest comes back, or the state refuses it, win() gives up before anything is collected.
    const auto request = start->buildRequest();
    request->send();
    quest = start->accept(request->getResponse());
    if (!quest || !state.initializeQuest(quest, false))
        return false;
    // The first index without a box ends the loop: with two boxes, 0 and 1 are collected and 2
    // stops it.
    for (int box = 0; quest->getTreasureBoxAt(box); ++box)
        quest->gainTreasureBoxAt(box);
    state.setMaxChain(3);
    bool isPaid = false;
    sendQuestEndApiRequest(engine::runningScene(), true, [&](GameServerRequest&) { isPaid = true; });
    // False if the callback hasn't run by the time the wait gives up.
    return waitUntil([&] { return isPaid; });
}

void WonRun::showResult(bool isTraining)
{
    if (isTraining)
        state.initializeQuest(quest, true);
    result = BikeBattleResultLayer::create(token(), quest);
    result->setOnDidFinishedAnimation([this] { ++finished; });
    result->show();
    add(result);
    // Looked up after the result has been added. readHeader() uses the pointer unchecked, so
    // showResult() must have run before it.
    header = findFront<HeaderNode>();
}

void WonRun::rest()
{
    constexpr float LONGEST_STEP = 20; // several level-ups with all their news
    // Looks at finished after each second, for 20 seconds at most, and doesn't wait at all if the
    // result is over already.
    for (float waited = 0; waited < LONGEST_STEP && finished == 0; waited += 1)
        wait(1);
}

void WonRun::tapThrough(const std::function<void()>& atRest)
{
    // Bounds the loop for a result that never ends. The method then returns as usual, and only
    // finished, still 0, tells the caller.
    constexpr int MOST_TAPS = 40;
    for (int taps = 0; taps < MOST_TAPS && finished == 0; ++taps) {
        rest();
        if (atRest)
            atRest();
        // "No" is tried before "OK", so an offer with both is declined. The centre is tapped only
        // when neither is there. finished is checked again because the rest or atRest may have
        // ended the result.
        if (finished == 0 && !tapText("No") && !tapText("OK"))
            tap(engine::visibleSize().center());
    }
}

std::string WonRun::readHeader() const
{
    return fmt::format("{}, {} gems, {} drops, {} chips", header->getInfoLevelLabel()->getString(),
        header->getInfoHcLabel()->getString(), header->getInfoSc1Label()->getString(),
        header->getInfoSc2Label()->getString());
}

}
