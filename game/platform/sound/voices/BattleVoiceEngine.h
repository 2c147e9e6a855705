#pragma once

#include "game/master/skills/vocabulary/SkillComponentType.h"
#include "game/platform/Singleton.h"
#include "game/platform/sound/voices/VoiceLines.h"

namespace korvan {

class SpecialVoiceBattleMaster;

// What the heroine Miru and the hero Kenro call out during a run. Each says one line at a time, but the two may
// overlap. A quest can silence either, or replace all lines with those of a special row.
class BattleVoiceEngine : public Singleton<BattleVoiceEngine> {
public:
    enum Type : int {
        JUMP,
        DOUBLE_JUMP,
        DAMAGE,
        FALL,
        ITEM_GET,
        FEVER,
        GAME_OVER,
        BATTLE_CONTINUE,
        SUMMON,
        ATTACK,
        HEAL,
        ITEM_SKILL,
        SPHERE_CHANGE_SKILL,
        CHAIN_UP,
        ENEMY_VANISH1,
        ENEMY_VANISH2,
        ENEMY_VANISH3,
        QUEST_BOSS_VANISH,
        SECTION_BOSS_VANISH,
        CHAPTER_BOSS_VANISH,
        SKILL_DEBUFF_POISON,
        SKILL_DEBUFF_SLOW,
        SKILL_BUFF_ATTACK,
        SKILL_BUFF_DAMAGE_CUT,
        SKILL_DEBUFF_ATTACK,
        SKILL_DEBUFF_DEFENSE,
        NONE,
    };

    // The battle sets all three when it starts. The switches concern the built-in lines only.
    void setMiruVoiceEnabled(bool enabled) { miruVoiceEnabled = enabled; }
    void setKenroVoiceEnabled(bool enabled) { kenroVoiceEnabled = enabled; }
    void setSpecialBattleVoice(const std::string& id);

    void play(const AssetToken& token, Type type) const;
    void playRandomVoice(const AssetToken& token, const VoiceLines& lines, Type type) const;
    void playSkillComponentVoice(const AssetToken& token, SkillComponentType component) const;

    // The cheer after a won battle is the louder the more of its HP, from 0 to 1, the party has left.
    void playEnemyVanishVoice(const AssetToken& token, float hpRatio) const;

    static Type convertToVoiceType(SkillComponentType component);
    static VoiceLines getTargetVoiceFileNameListByType(
        Type type, const std::shared_ptr<SpecialVoiceBattleMaster>& special);

    static void getRequiredAssets(AssetNames& names);
    static void getRequiredContentAssets(AssetNames& names, const std::string& specialVoiceId);

private:
    bool miruVoiceEnabled = true;
    bool kenroVoiceEnabled = true;
    std::shared_ptr<SpecialVoiceBattleMaster> specialBattleVoice;
};

}
