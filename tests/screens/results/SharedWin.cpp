/*
 * Plays a shared quest from the room to its result, with scripted partners in place of other
 * players. First the room is filled and the quest is started through it, then the end is reported
 * to the server and exchanged with the partners, and after that the result can be opened and
 * tapped through. The quest is what ties the steps together: it is set by the answer to the start,
 * and the later steps read it. A test may step in between the two halves of a win, for instance to
 * lose an answer or the room.
 */
#include "tests/screens/results/SharedWin.h"

#include "game/battle/room/PhotonRemotePlayer.h"
#include "game/battle/rules/BattleResultManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/QuestStart.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/scene/end/battleCalls.h"
#include "game/battle/scene/shared/roomReports.h"
#include "game/master/story/ChapterMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/master/story/SectionMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/ui/header/HeaderNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/Deck.h"
#include "game/userdata/events/EventPointManager.h"
#include "server/game/quests/QuestBooks.h"
#include "server/game/state/Friendships.h"
#include "tests/support/GameCalls.h"
#include "tests/support/Rider.h"

namespace support {

using namespace korvan;

namespace {
// In the order in which they come: as long as a name may be, and short.
constexpr const char* NAMES[] = { "Wilhelmina", "Bo" };
}

RelayPeer& SharedWin::addPartner()
{
    // The place decides who it is: the first partner rides with unit and skin 2 as Wilhelmina, the
    // second with 3 as Bo. There are names for two, so a third partner would read past the end of
    // the list.
    const size_t place = partners.size();
    const SharedRoom::Units party = { std::to_string(2 + place), "1", "4", "5" };
    const std::string id = server.addPlayer();
    RelayPeer& partner = room.addPeer(id, party);
    relay::Hashtable record = SharedRoom::describePlayer(id, party);
    record.put("name", NAMES[place]);
    record.put("bikeSkinMasterId", std::to_string(2 + place));
    partner.send(RoomEvent::USER_DATA, record);
    room.settle();
    partners.push_back(&partner);
    return partner;
}

void SharedWin::startQuest(const std::string& questId)
{
    const auto* player = UserData::getInstance();
    const auto leader = player->getCurrentDeck().getUnit(Deck::LEADER);
    BattleResultManager::getInstance()->addLocalResultUser(room.game.getPlayerIndex(), room.game.getLocalPlayerNr(),
        player->getName(), "1", player->getID(), static_cast<int>(player->getLevel()),
        std::make_shared<BikeUnit>(leader, 0, 0));
    // Has to be set before the request goes out, because the quest arrives only through it. The id
    // is captured by value, since the answer comes after this method has returned.
    room.game.callbacks.onStartQuest = [this, questId](auto, auto, auto, auto, auto& session, int, auto answer) {
        // json_object_get only lends its value, so a share of it is taken before the quest keeps
        // it.
        const JsonPtr own = json::share(json_object_get(answer.get(), UserData::getInstance()->getID().c_str()));
        const auto start = QuestStart::of(questId);
        start->notePlayer();
        quest = start->acceptShared(own, session);
    };
    const auto place = QuestStart::of(questId);
    room.game.sendStartQuest(place->scenario->getID(), place->chapter->getID(), place->section->getID(), questId,
        room.game.getRoomProperty().getInt(RoomKeys::pRoomDifficultyKey), nullptr);
}

bool SharedWin::start(int partnerCount, const std::string& questId)
{
    open(SceneBase::create());
    room.host(questId);
    const Rider me = Rider::withId(server, UserData::getInstance()->getID());
    for (int i = 0; i < partnerCount; ++i)
        addPartner();
    me.act([&](server::Call& call) {
        // The first partner becomes a friend and any other stays a stranger. Without partners the
        // list is empty and must not be indexed.
        if (partnerCount > 0)
            server::befriend(call.player, call.findPlayer(room.game.getRemotePlayers()[0]->userId), call.now);
        server::openQuest(call, questId);
    });
    // The friendship and the opened quest were written on the server, so the game has to fetch its
    // data again before it starts.
    call("user_data");
    startQuest(questId);
    if (!waitUntil([&] { return quest != nullptr; }))
        return false;
    EventPointManager::getInstance()->onQuestStart(questId, quest->getSectionId());
    return state.initializeQuest(quest, false);
}

bool SharedWin::finish()
{
    // Opens every box; the first place without one ends the loop.
    for (int box = 0; quest->getTreasureBoxAt(box); ++box)
        quest->gainTreasureBoxAt(box);
    state.setMaxChain(37);
    bool isPaid = false;
    sendQuestEndApiRequest(engine::runningScene(), true, [&](GameServerRequest& answered) {
        auto* points = EventPointManager::getInstance();
        points->pushEventPointReward(
            json::share(json_object_get(answered.getResponse().get(), "event_point_reward_master_ids")));
        // The event points from the answer have to be pushed before this call, and the partners
        // are told last.
        points->onAfterQuestEnd();
        shareQuestEnd(answered.getResponse());
        isPaid = true;
    });
    // Each round waits for the payment or for the question whether to try again, so a lost answer
    // costs one more round. After the payment there is no "Yes" left to tap.
    while (!isPaid) {
        if (!waitUntil([&] { return isPaid || shows("Yes"); }))
            return false;
        tapText("Yes"); // to another try, when the answer was lost
    }
    // Without a room there are no partners to wait for, and the player's own payment is enough.
    if (!room.game.isInRoom())
        return true;
    room.settle();
    for (RelayPeer* partner : partners) {
        room.sendParty(*partner, { .hp = 50, .maxHp = 100, .totalDamage = 12'345 * partner->getNumber() });
        // The partner sends back the end that the game sent to it, which has arrived because the
        // room was settled above. Its rewards are thus the same as the player's, unless the test
        // has set others.
        relay::Hashtable end = partner->received(RoomEvent::QUEST_END).front();
        if (!partnersRewards.empty())
            end.put(RoomKeys::_pQuestRewardKey, partnersRewards);
        partner->send(RoomEvent::QUEST_END, end);
    }
    room.settle();
    return true;
}

bool SharedWin::showResult()
{
    BattleResultManager::getInstance()->checkAndCleanUpResultUser();
    BattleResultManager::getInstance()->setFreezeData(true);
    BattleResultScene::open(*SceneBase::getRunning(), { quest, false, false, 83.5f });
    return waitUntil([this] { return scene() != nullptr; });
}

void SharedWin::tapThrough(const std::function<void()>& atRest, const std::function<bool()>& isFarEnough)
{
    constexpr int MOST_TAPS = 30;
    constexpr float LONGEST_STEP = 12; // a level-up with all its news
    for (int taps = 0; taps < MOST_TAPS && scene(); ++taps) {
        // Reads the header every second, because it is gone as soon as the result leads on; the
        // last reading is what tests compare. The scene can end during any wait, which is why it
        // is asked for again before each use.
        for (float waited = 0; waited < LONGEST_STEP && scene(); waited += 1) {
            header = readHeader();
            wait(1);
        }
        settle();
        // Asked before the tap, so that the test finds the panel just as it was when it came to
        // rest.
        if (isFarEnough && isFarEnough())
            return;
        if (scene() && atRest)
            atRest();
        // Buttons come first; the middle of the display is tapped only when there is neither of
        // them.
        if (scene() && !tapText("Close") && !tapText("OK"))
            tap(engine::visibleSize().center());
    }
}

std::string SharedWin::readHeader() const
{
    const HeaderNode& node = *scene()->getHeader().getNode();
    return fmt::format("{}, {} gems, {} drops, {} chips", node.getInfoLevelLabel()->getString(),
        node.getInfoHcLabel()->getString(), node.getInfoSc1Label()->getString(), node.getInfoSc2Label()->getString());
}

}
