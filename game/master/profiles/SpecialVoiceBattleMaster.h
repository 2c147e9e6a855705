/*
 * Reads a set of battle voices from one packed row, with a list of files for each occasion, such
 * as a jump, a summon or the end of a boss. The getters only pass on what the row holds: none
 * picks a voice, and none falls back to another list or to the riders' usual voices. The caller
 * must therefore expect an empty list before taking an element.
 */
#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/units_rows.h"

namespace korvan {

// A set of voice files, by occasion, that takes the place of the riders' usual ones in some quests.
class SpecialVoiceBattleMaster : public PackedRow<SpecialVoiceBattleMaster, rows::SpecialVoiceBattle> {
public:
    using PackedRow::PackedRow;

    std::string getID() const { return row.id(); }
    // Returned by value, here and below: begin() and end() of two separate calls belong to
    // different vectors, so store the list before iterating by hand.
    std::vector<std::string> getJump() const { return row.jump(); }
    std::vector<std::string> getDoubleJump() const { return row.double_jump(); }
    std::vector<std::string> getDamage() const { return row.damage(); }
    std::vector<std::string> getFall() const { return row.fall(); }
    std::vector<std::string> getItemGet() const { return row.item_get(); }
    std::vector<std::string> getFever() const { return row.fever(); }
    std::vector<std::string> getGameOver() const { return row.game_over(); }
    std::vector<std::string> getBattleContinue() const { return row.battle_continue(); }
    std::vector<std::string> getSummon() const { return row.summon(); }
    std::vector<std::string> getAttack() const { return row.attack(); }
    std::vector<std::string> getHeal() const { return row.heal(); }
    std::vector<std::string> getItemSkill() const { return row.item_skill(); }
    std::vector<std::string> getSphereChangeSkill() const { return row.sphere_change_skill(); }
    std::vector<std::string> getChainUp() const { return row.chain_up(); }
    std::vector<std::string> getEnemyVanish1() const { return row.enemy_vanish1(); }
    std::vector<std::string> getEnemyVanish2() const { return row.enemy_vanish2(); }
    std::vector<std::string> getEnemyVanish3() const { return row.enemy_vanish3(); }
    // Quest, section and chapter bosses have a list each, and an empty one isn't filled from the
    // others.
    std::vector<std::string> getQuestBossVanish() const { return row.quest_boss_vanish(); }
    std::vector<std::string> getSectionBossVanish() const { return row.section_boss_vanish(); }
    std::vector<std::string> getChapterBossVanish() const { return row.chapter_boss_vanish(); }
    std::vector<std::string> getSkillDebuffPoison() const { return row.skill_debuff_poison(); }
    std::vector<std::string> getSkillDebuffSlow() const { return row.skill_debuff_slow(); }
    std::vector<std::string> getSkillBuffAttack() const { return row.skill_buff_attack(); }
    std::vector<std::string> getSkillBuffDamageCut() const { return row.skill_buff_damage_cut(); }
    std::vector<std::string> getSkillDebuffAttack() const { return row.skill_debuff_attack(); }
    std::vector<std::string> getSkillDebuffDefense() const { return row.skill_debuff_defense(); }
};

}
