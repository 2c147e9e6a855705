#pragma once

#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "tests/support/BattleScreen.h"
#include "tests/support/FixedRun.h"

// The table over all renderers. Each family lists its cases in a file of this folder, and RendererTest.cpp plays every
// one of them in the real scene: to its end, dropped at each of its steps, and without its animations.
namespace actionCases {

// A fight on flat road in which nothing happens by itself.
class Fight : public support::BattleScreen {
public:
    using BattleScreen::BattleScreen;

    // An enemy of the sample's that no case beats by accident.
    static constexpr char STURDY_ENEMY[] = "12";

    // Once without animations, it stays so.
    [[nodiscard]] bool begin(const support::FixedRun& run, bool withAnimations = true);

    korvan::BikeBattleActionQueue& queue() const { return state.getActionQueue(); }
    std::shared_ptr<korvan::BikeUnit> unit(int index = 0) const { return state.getUnits().at(index); }
    std::shared_ptr<korvan::BikeEnemy> enemy() const { return state.getCurrentEnemy(); }

    // Each queues it, as a full gauge or a tap would. The unit gets the skill first.
    void attack(int unitIndex = 0);
    void useSkill(const std::string& skillId, int unitIndex = 0);

    // An enemy's skill, or a unit's effect at level 1, as a buff. `fields` are members of the skill's row.
    std::shared_ptr<korvan::BikeBuff> enemySkillBuff(const std::string& fields);
    static std::shared_ptr<korvan::BikeBuff> unitBuff(const std::string& componentId);

    // Since `queue` of the case has run.
    int damageDealt() const { return enemyHpBefore - enemy()->getHp(); }
    int hpGained() const { return static_cast<int>(state.getHp() - hpBefore); }

    int enemyHpBefore = 0;
    float hpBefore = 0;
};

struct Case {
    std::string name; // letters and digits
    std::function<void(Fight&)> queue;
    std::function<void(Fight&)> expect;
    support::FixedRun run = { .enemy = Fight::STURDY_ENEMY };
    std::vector<float> pictureTimes; // for a strip, action-<name>-<n>.png

    friend void PrintTo(const Case& row, std::ostream* out) { *out << row.name; }
};

struct Cases {
    Cases(std::initializer_list<Case> cases) { all().insert(all().end(), cases); }

    static std::vector<Case>& all()
    {
        static std::vector<Case> cases;
        return cases;
    }
};

}
