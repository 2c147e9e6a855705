// Who rides along: the party's leader skills, and the artifacts that skills generate.
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/buffLists.h"
#include "game/battle/rules/formulas/Aim.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeLeaderSkillComponent.h"
#include "game/master/profiles/UnitVoiceMaster.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/skills/SkillMaster.h"
#include "game/userdata/quests/QuestSupporter.h"

namespace korvan {

namespace {

// A friend or a strong supporter lends the skill. A quest that names a default supporter unit
// lends it too, whoever the supporter is.
bool supporterLendsLeaderSkill(const BikeQuest& quest)
{
    const auto& supporter = quest.getSupporter();
    return (supporter && (supporter->isFriend() || supporter->isStrongSupporter()))
        || !quest.getQuestMaster()->getDefaultSupporterUnitId().empty();
}

// The first component with a usable voice id wins. As collectLeaderSkills puts the leader's
// components before the supporter's, the leader's own voice takes precedence.
std::shared_ptr<UnitVoiceMaster> findChangedVoice(const BikeLeaderSkillComponents& components)
{
    for (const auto& component : components) {
        const auto& ids = component->getMaster()->getSubValueStringList();
        if (component->getType() == LeaderSkillType::CHANGE_VOICE && !ids.empty() && !ids.front().empty())
            return UnitVoiceMaster::get(ids.front());
    }
    return nullptr;
}

bool keepsGeneratedAf(const BikeBuff& buff)
{
    return buff.getIsGenerateAfBuff();
}

}

bool BikeState::hasSkill(SkillComponentType type) const
{
    return std::ranges::any_of(party.units, [&](const Unit& unit) {
        const auto& skill = unit->getSkill();
        return skill
            && std::ranges::count(skill->getSkillComponentMasterList(), type, &SkillComponentMaster::getType) > 0;
    });
}

bool BikeState::hasElementUnit(Element element) const
{
    return std::ranges::any_of(party.units,
        [&](const Unit& unit) { return unit->getElement() == element || isAmong(element, unit->getSubElements()); });
}

void BikeState::collectLeaderSkills()
{
    auto& components = party.leaderSkillComponentList;
    // Cleared before the early return, so that a quest without leader skills doesn't keep those of
    // an earlier call.
    components.clear();
    if (quest->getQuestMaster()->getFbsQuest().is_leader_skill_invalid())
        return;

    if (party.leaderUnit)
        components = party.leaderUnit->getLeaderSkillComponents();
    // The flag in the party lets the supporter's skills in even when supporterLendsLeaderSkill
    // would refuse them.
    if (party.supporterUnit && (party.enableNotFriendLeaderSkill || supporterLendsLeaderSkill(*quest)))
        std::ranges::copy(party.supporterUnit->getLeaderSkillComponents(), std::back_inserter(components));
}

// The voice is looked up in the list that was just collected, so the order matters. When no voice
// is found, the units are not touched and keep the one they have.
void BikeState::setUpLeaderSkillList()
{
    collectLeaderSkills();
    if (const auto voice = findChangedVoice(party.leaderSkillComponentList)) {
        for (const Unit& unit : party.units)
            unit->setChangeUnitVoiceMaster(voice);
    }
}

// The artifacts and their buffs have to go together: isGeneratingAf looks at the buffs alone and
// would go on saying true if they stayed.
void BikeState::eraseGenerateAf()
{
    std::erase_if(party.afs, [](const Af& af) { return af->getIsGenerateAf(); });
    std::erase_if(effects.buffs, [](const auto& buff) { return keepsGeneratedAf(*buff); });
}

bool BikeState::isGeneratingAf() const
{
    return findFirst(effects.buffs, keepsGeneratedAf) != nullptr;
}

// With several such buffs this is the time of the first in the list, which need not be the
// longest. Without one it is 0.
float BikeState::getGenerateAfRemainTime() const
{
    const auto buff = findFirst(effects.buffs, keepsGeneratedAf);
    return buff ? buff->getExpiration() : 0;
}

}
