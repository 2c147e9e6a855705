#pragma once

#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/master/skills/SkillMaster.h"
#include "tests/support/Device.h"

namespace support {

// A run over tables of its own, with round numbers, for working the rules out on paper.
//
//     Arena arena;
//     arena.start({ .enemies = { R"("defense": 100)" } });
//     arena.buff({ "buff_attack", 1.5 });
//     EXPECT_EQ(arena.hit({ "attack_normal", 1 }), 1400);
//
// A unit is fire, of race "1" and cost 4, with 1000 HP, 1000 attack, 200 heal and a gauge of 10. An enemy is light, of
// race "9", with 100000 HP and 1000 attack, and attacks every 5 seconds. Fields are JSON members that go over these.
class Arena {
public:
    using Fields = std::string;
    using List = std::vector<Fields>;

    struct Effect {
        std::string type;
        float value = 0;
        Fields more;
        std::vector<float> subValues;
        std::string period = "forever";
        int length = 0;
    };

    struct Setup {
        List units = { "" };
        List leaderSkills;
        List supporterSkills; // with any, one more unit comes as the supporter
        std::vector<Effect> abilities; // of every unit
        List artifacts;
        List enemies = { "" }; // one for each battle
        List phases; // of the first battle, in the order in which they are fought
        Fields enemyUnit;
        Fields battle;
        Fields quest;
        bool isMultiplay = false;
        List raidResists; // with any of these two it is a raid
        List raidAttributes;
    };

    Arena();

    // Leaves the run at the start of its first battle.
    void start(const Setup& setup);
    void start();

    // Each adds rows and returns the new id, or the row.
    std::string put(std::string_view table, const Fields& fields, const Fields& more = "");
    std::string putSkill(const std::vector<Effect>& effects, const Fields& more = "", int wait = 4);
    std::shared_ptr<korvan::SkillComponentMaster> component(const Effect& effect);
    korvan::SharedEnemySkill enemySkill(const Effect& effect);
    std::shared_ptr<korvan::BikePartsSkill> part(const Fields& fields); // and fits it to the bike

    // The field that gives an enemy a flow. In `rows`, $1 to $9 stand for the ids of `skills`.
    Fields flow(Fields rows, const std::vector<Effect>& skills);

    // Each lays a buff and returns it: a unit's or the enemy's, on the party or on the enemy.
    std::shared_ptr<korvan::BikeBuff> buff(const Effect& effect, int playerNr = -1, bool isMulti = false);
    std::shared_ptr<korvan::BikeBuff> debuff(const Effect& effect);
    std::shared_ptr<korvan::BikeBuff> curse(const Effect& effect);
    std::shared_ptr<korvan::BikeBuff> enemyBuff(const Effect& effect);
    void field(const Effect& effect);

    // The amounts, which aren't applied.
    int hit(const Effect& effect, bool isCritical = false);
    int suffer(const Effect& effect, bool isCritical = false);
    int hit() { return hit({ "attack_normal", 1 }); }
    int suffer() { return suffer({ "attack_normal", 1 }); }

    // Frames of a quarter of a second. The first whole second ends with the fifth.
    void pass(float seconds, bool enemyMayAct = true);

    std::shared_ptr<korvan::BikeUnit> unit(int index = 0) const { return state.getUnits().at(index); }
    std::shared_ptr<korvan::BikeEnemy> enemy() const { return state.getCurrentEnemy(); }

    Device device;
    korvan::BikeState& state = *korvan::BikeState::getInstance();

private:
    std::vector<std::string> putEach(std::string_view table, const List& rows, const Fields& defaults = "");
    std::string putComponent(const Effect& effect);
    std::string putUnit(const Fields& fields, const List& leaderSkills);
    std::string putAbility(const Effect& effect);
    Fields describeParty(const Setup& setup);
    std::string putQuest(const Setup& setup, const Fields& enemyDefaults);

    int lastId = 100;
};

}
