/*
 * Chooses and plays the lines called out in battle. A type indexes OCCASIONS, which leads either
 * to a getter of the special row or to the numbers of the built-in lines; one line is then drawn,
 * resolved to a path and played. Skill components and the HP ratio are first turned into a type
 * and then go through play as well. The asset methods walk the same table, so the names they list
 * are those that can be drawn.
 */
#include "game/platform/sound/voices/BattleVoiceEngine.h"

#include "game/master/profiles/SpecialVoiceBattleMaster.h"
#include "game/platform/sound/SoundCore.h"
#include "game/platform/sound/SoundFiles.h"

namespace korvan {

namespace {

using Special = SpecialVoiceBattleMaster;
using Voice = BattleVoiceEngine;
using Component = SkillComponentType;

constexpr float HALF_HP = 0.5f;

// What can be said on one occasion. Type serves as the index, so a new type needs its row at the
// same position, before NONE.
struct Occasion {
    VoiceLines (Special::*specialLines)() const;
    std::string_view miruNumbers;
    std::string_view kenroNumbers;
};

// In the order of BattleVoiceEngine::Type.
constexpr Occasion OCCASIONS[Voice::NONE] = {
    { &Special::getJump, "", "001_a 002 004" },
    { &Special::getDoubleJump, "", "006_b 007_b" },
    { &Special::getDamage, "", "011_a 011_b 012 013" },
    { &Special::getFall, "", "014 015" },
    { &Special::getItemGet, "", "016 017" },
    { &Special::getFever, "", "018 019 020_b" },
    { &Special::getGameOver, "033 034 035", "027 028 029" },
    { &Special::getBattleContinue, "036 037 038", "030 031 032" },
    { &Special::getSummon, "002 004 005", "" },
    { &Special::getAttack, "006 008 009", "" },
    { &Special::getHeal, "014 016 018", "" },
    { &Special::getItemSkill, "019_b", "" },
    { &Special::getSphereChangeSkill, "020_b", "" },
    { &Special::getChainUp, "011 012", "" },
    { &Special::getEnemyVanish1, "027", "021" },
    { &Special::getEnemyVanish2, "028", "022" },
    { &Special::getEnemyVanish3, "029", "023" },
    { &Special::getQuestBossVanish, "030", "024" },
    { &Special::getSectionBossVanish, "031", "025_b" },
    { &Special::getChapterBossVanish, "032", "026" },
    { &Special::getSkillDebuffPoison, "021", "" },
    { &Special::getSkillDebuffSlow, "022", "" },
    { &Special::getSkillBuffAttack, "023", "" },
    { &Special::getSkillBuffDamageCut, "024", "" },
    { &Special::getSkillDebuffAttack, "025", "" },
    { &Special::getSkillDebuffDefense, "026", "" },
};

// A run of neighbouring components, both ends included, that share one voice. The runs rest on the
// order of SkillComponentType: a component inserted between two ends takes on their voice.
struct SkillVoice {
    Voice::Type voice;
    Component first;
    // When a row leaves it out, it equals first and the run holds a single component.
    Component last = first;
};

// Searched from the top, so the first run that holds a component decides.
constexpr SkillVoice SKILL_VOICES[] = {
    { Voice::ATTACK, Component::ATTACK_NORMAL, Component::ATTACK_BY_CURRENT_HP },
    { Voice::HEAL, Component::HEAL_NORMAL, Component::HEAL_BY_DAMAGE_OVER_MAX_HP },
    { Voice::HEAL, Component::COUNTERACT_BLIND, Component::COUNTERACT_SKILL_LOCK },
    { Voice::ITEM_SKILL, Component::ITEM_MAGNET, Component::ITEM_CHAIN_UP },
    { Voice::ITEM_SKILL, Component::ITEM_INVINCIBLE2, Component::ITEM_SOUL_GAUGE_UP },
    { Voice::ITEM_SKILL, Component::FIELD_ELEMENT, Component::FIELD_BLIND },
    { Voice::SPHERE_CHANGE_SKILL, Component::SPHERE_CHANGE },
    { Voice::SKILL_BUFF_ATTACK, Component::BUFF_ATTACK },
    { Voice::SKILL_BUFF_ATTACK, Component::BUFF_HEAL },
    { Voice::SKILL_BUFF_ATTACK, Component::BUFF_HEAL_OVER_MAX_HP },
    { Voice::SKILL_BUFF_ATTACK, Component::BUFF_CRITICAL_RATIO },
    { Voice::SKILL_BUFF_ATTACK, Component::BUFF_NORMAL_ATTACK_SPEED },
    { Voice::SKILL_BUFF_ATTACK, Component::GENERATE_AF },
    { Voice::SKILL_BUFF_DAMAGE_CUT, Component::BUFF_DAMAGE_CUT },
    { Voice::SKILL_DEBUFF_POISON, Component::DEBUFF_POISON },
    { Voice::SKILL_DEBUFF_POISON, Component::DEBUFF_LIGHTNING },
    { Voice::SKILL_DEBUFF_SLOW, Component::DEBUFF_SLOW },
    { Voice::SKILL_DEBUFF_SLOW, Component::BLIND },
    { Voice::SKILL_DEBUFF_SLOW, Component::DEBUFF_DELAY },
    { Voice::SKILL_DEBUFF_ATTACK, Component::DEBUFF_ATTACK },
    { Voice::SKILL_DEBUFF_ATTACK, Component::DEBUFF_DECLINE },
    { Voice::SKILL_DEBUFF_DEFENSE, Component::DEBUFF_DEFENSE },
    { Voice::SKILL_DEBUFF_DEFENSE, Component::DEBUFF_CRITICAL_RATIO },
    { Voice::SKILL_DEBUFF_DEFENSE, Component::DEBUFF_DAMAGE_UP },
};

// Guards the indexing of OCCASIONS, which has no row for NONE.
bool isSpoken(Voice::Type type)
{
    return type >= 0 && type < Voice::NONE;
}

// Joins the lines of both speakers into one list, from which a single line is drawn later.
// GAME_OVER gives 3 + 3 = 6 lines with both switched on, and 3 with Kenro off.
VoiceLines usualLines(const Occasion& occasion, bool withMiru, bool withKenro)
{
    // A speaker who is switched off gets no numbers, and splitting an empty text yields no lines.
    VoiceLines lines = builtInLines("bt_miru", "miru01", withMiru ? occasion.miruNumbers : "");
    for (std::string& line : builtInLines("bt_kenro", "kenro01", withKenro ? occasion.kenroNumbers : ""))
        lines.push_back(std::move(line));
    return lines;
}

// Finds the speaker in the asset name itself, since the lines of a special row come as bare names.
// A name with neither speaker, "" among them, goes to DEFAULT.
SoundCore::SoundContainerType containerOfSpeaker(const std::string& line)
{
    if (line.find("kenro") != std::string::npos)
        return SoundCore::HERO_VOICE;
    return line.find("miru") != std::string::npos ? SoundCore::HEROINE_VOICE : SoundCore::DEFAULT;
}

}

void BattleVoiceEngine::setSpecialBattleVoice(const std::string& id)
{
    // An empty id drops the special row, and the built-in lines are used again.
    specialBattleVoice = id.empty() ? nullptr : Special::get(id);
}

void BattleVoiceEngine::play(const AssetToken& token, Type type) const
{
    // A special row takes over entirely: the two switches aren't consulted, and an occasion for
    // which it has no lines isn't filled from the built-in ones.
    if (specialBattleVoice)
        playRandomVoice(token, getTargetVoiceFileNameListByType(type, specialBattleVoice), type);
    else if (isSpoken(type))
        playRandomVoice(token, usualLines(OCCASIONS[type], miruVoiceEnabled, kenroVoiceEnabled), type);
}

void BattleVoiceEngine::playRandomVoice(const AssetToken& token, const VoiceLines& lines, Type type) const
{
    const std::string line = pickLine(lines);
    // A FEVER line goes to DEFAULT instead of its speaker's container, and passes true as the last
    // argument.
    const bool mustBeHeard = type == FEVER;
    SoundCore::getInstance()->playEffect(
        resolveSound(token, line), mustBeHeard ? SoundCore::DEFAULT : containerOfSpeaker(line), mustBeHeard);
}

void BattleVoiceEngine::playSkillComponentVoice(const AssetToken& token, SkillComponentType component) const
{
    play(token, convertToVoiceType(component));
}

void BattleVoiceEngine::playEnemyVanishVoice(const AssetToken& token, float hpRatio) const
{
    // A ratio of 1 gives ENEMY_VANISH1, 0.99 and 0.5 both give ENEMY_VANISH2, and 0.49 gives
    // ENEMY_VANISH3.
    if (hpRatio >= 1)
        play(token, ENEMY_VANISH1);
    else
        play(token, hpRatio >= HALF_HP ? ENEMY_VANISH2 : ENEMY_VANISH3);
}

BattleVoiceEngine::Type BattleVoiceEngine::convertToVoiceType(SkillComponentType component)
{
    for (const auto& [voice, first, last] : SKILL_VOICES) {
        if (first <= component && component <= last)
            return voice;
    }
    // A component outside the runs has no voice; isSpoken refuses NONE, so no table row is read
    // for it.
    return NONE;
}

VoiceLines BattleVoiceEngine::getTargetVoiceFileNameListByType(Type type, const std::shared_ptr<Special>& special)
{
    // The table holds pointers to the row's getters, so the one for this type is called on the
    // given row. A null row or an unspoken type gives an empty list.
    return special && isSpoken(type) ? (*special.*OCCASIONS[type].specialLines)() : VoiceLines();
}

void BattleVoiceEngine::getRequiredAssets(AssetNames& names)
{
    // Both speakers are listed whatever the switches say, so switching one on later needs no
    // further names.
    for (const Occasion& occasion : OCCASIONS)
        addLines(names, { usualLines(occasion, true, true) });
}

void BattleVoiceEngine::getRequiredContentAssets(AssetNames& names, const std::string& specialVoiceId)
{
    const auto special = specialVoiceId.empty() ? nullptr : Special::get(specialVoiceId);
    // With an empty id the row is null, and each round adds nothing.
    for (int type = 0; type < NONE; ++type)
        addLines(names, { getTargetVoiceFileNameListByType(Type(type), special) });
}

}
