#include "tests/screens/results/SharedWin.h"

#include "game/battle/room/PhotonRemotePlayer.h"
#include "game/battle/rules/BattleResultManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/QuestStart.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/scene/end/battleCalls.h"
#include "game/battle/scene/shared/roomReports.h"
#include "game/net/GameServerRequest.h"
#include "game/ui/header/HeaderNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/Deck.h"
#include "server/game/quests/QuestBooks.h"
#include "server/game/state/Friendships.h"
#include "tests/support/GameCalls.h"
#include "tests/support/Rider.h"

namespace support {

using namespace korvan;

void SharedWin::startQuest(const std::string& questId)
{
    const auto* player = UserData::getInstance();
    const auto leader = player->getCurrentDeck().getUnit(Deck::LEADER);
    BattleResultManager::getInstance()->addLocalResultUser(room.game.getPlayerIndex(), room.game.getLocalPlayerNr(),
        player->getName(), "1", player->getID(), static_cast<int>(player->getLevel()),
        std::make_shared<BikeUnit>(leader, 0, 0));
    room.game.callbacks.onStartQuest = [this, questId](auto, auto, auto, auto, auto& session, int, auto answer) {
        const JsonPtr own = json::share(json_object_get(answer.get(), UserData::getInstance()->getID().c_str()));
        quest = QuestStart::of(questId)->acceptShared(own, session);
    };
    room.game.sendStartQuest("2", "2", "2001", questId, -1, nullptr);
}

bool SharedWin::win(int partnerCount, const std::string& questId)
{
    open(SceneBase::create());
    room.host(questId);
    const Rider me = Rider::withId(server, UserData::getInstance()->getID());
    for (int i = 0; i < partnerCount; ++i) {
        const std::string id = server.addPlayer();
        if (i == 0)
            me.act([&](server::Call& call) { server::befriend(call.player, call.findPlayer(id), call.now); });
        partners.push_back(&room.addPeer(id));
    }
    me.act([&](server::Call& call) { server::openQuest(call, questId); });
    call("user_data");
    startQuest(questId);
    if (!waitUntil([&] { return quest != nullptr; }) || !state.initializeQuest(quest, false))
        return false;

    for (int box = 0; quest->getTreasureBoxAt(box); ++box)
        quest->gainTreasureBoxAt(box);
    state.setMaxChain(37);
    bool isPaid = false;
    sendQuestEndApiRequest(engine::runningScene(), true, [&](GameServerRequest& answered) {
        shareQuestEnd(answered.getResponse());
        isPaid = true;
    });
    if (!waitUntil([&] { return isPaid; }))
        return false;
    room.settle();
    for (RelayPeer* partner : partners) {
        room.sendParty(*partner, { .hp = 50, .maxHp = 100, .totalDamage = 12'345 * partner->getNumber() });
        partner->send(RoomEvent::QUEST_END, partner->received(RoomEvent::QUEST_END).front());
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

void SharedWin::tapThrough(const std::function<void()>& atRest)
{
    constexpr int MOST_TAPS = 30;
    constexpr float LONGEST_STEP = 12; // a level-up with all its news
    for (int taps = 0; taps < MOST_TAPS && scene(); ++taps) {
        for (float waited = 0; waited < LONGEST_STEP && scene(); waited += 1)
            wait(1);
        settle();
        if (scene() && atRest)
            atRest();
        if (scene() && !tapText("Close"))
            tap(engine::visibleSize().center());
    }
}

std::string SharedWin::readHeader() const
{
    const HeaderNode& header = *scene()->getHeader().getNode();
    return fmt::format("{}, {} gems, {} drops, {} chips", header.getInfoLevelLabel()->getString(),
        header.getInfoHcLabel()->getString(), header.getInfoSc1Label()->getString(),
        header.getInfoSc2Label()->getString());
}

}
