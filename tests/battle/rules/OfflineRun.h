#pragma once

#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "tests/support/Device.h"
#include "tests/support/Masters.h"

#include <fmt/format.h>

namespace support {

// A player with the sample tables, for runs that no server has started.
struct OfflineRun {
    OfflineRun() { setUp(); }
    explicit OfflineRun(const TempFolder& folder)
        : device(folder)
    {
        setUp();
    }

    // The current deck: a unit of each kind, at level 20, whose id is "u" and its slot. "" leaves a slot empty.
    void ownDeck(const std::vector<std::string>& kinds)
    {
        std::string slots;
        for (size_t slot = 0; slot < kinds.size(); ++slot) {
            const std::string id = kinds[slot].empty() ? "" : fmt::format("u{}", slot);
            if (!id.empty())
                device.put(korvan::UserData::TYPE_UNIT, id,
                    fmt::format(R"({{"a":"{}","g":"{}","b":20,"c":1}})", id, kinds[slot]));
            slots += fmt::format(R"("{}":"{}",)", slot == 0 ? "leader" : fmt::format("unit{}", slot), id);
        }
        device.put(korvan::UserData::TYPE_DECK, Device::PLAYER_ID, R"({"deck1":{)" + slots + R"("bike":""}})");
    }

    // The record of a start whose answer lists these enemies, beside what `answer` holds.
    static std::shared_ptr<korvan::BikeQuest> record(const std::string& questId,
        const std::vector<std::string>& enemyIds, korvan::BikeQuest::Setup setup = {}, std::string_view answer = "{}")
    {
        using namespace korvan;
        const JsonPtr enemies = json::array();
        for (const std::string& id : enemyIds)
            json::append(enemies, json::object({ { "enemy_master_id", id }, { "sc1", 10 }, { "user_experience", 3 } }));
        const JsonPtr whole = parseJson(answer);
        json::set(whole, "enemy_list", enemies);
        setup.questMaster = QuestMaster::get(questId);
        setup.scenarioMaster = ScenarioMaster::get(setup.scenarioId);
        return BikeQuest::create(std::move(setup), whole.get());
    }

    // Up to the first enemy.
    bool begin(const std::shared_ptr<korvan::BikeQuest>& quest)
    {
        return state.initializeQuest(quest, false) && state.prepareNextBattle(false);
    }

    Device device;
    korvan::BikeState& state = *korvan::BikeState::getInstance();

private:
    void setUp()
    {
        Masters::loadSample();
        device.signIn(R"({ "current_deck_id": "deck1" })");
        ownDeck({ "1", "2", "3", "4", "5" });
        state.fixRandomSeed(7);
    }
};

}
