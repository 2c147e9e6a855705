#pragma once

#include "game/battle/hud/BikeKanban.h"
#include "game/battle/rules/BattleRecords.h"
#include "game/ui/animation/EffectSlot.h"

namespace korvan {

// The one signboard that the HUD shows at a time: for an enemy's skill, or within the cut-in of a multi skill.
class SkillAnnouncer {
public:
    SkillAnnouncer(const AssetToken& token, engine::Node& parent)
        : token(token)
        , parent(parent)
    {
    }

    void playEnemySkillKanban(const SharedEnemySkill& skill, Element element);
    void cleanupSkillKanban();
    void createMultiSkillCutinQav(const std::shared_ptr<BikeUnit>& unit, std::function<void()> onDone,
        bool isTransformation, const std::string& skillName);

    void update(float seconds);

private:
    void replaceSignboard(engine::Ref<BikeKanban> newSignboard, std::function<void()> onEnter = {});

    AssetToken token;
    engine::Node& parent;
    engine::Ref<BikeKanban> signboard;
    EffectSlot cutIn;
};

}
