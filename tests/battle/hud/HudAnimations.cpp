// What the HUD and its effect layer ask of their animations.
#include "tests/battle/hud/AnimationContract.h"

namespace {

using enum korvan::Resources::QAV;

// Three types times four looks, each with a show and a fade, make 24 names. WeakPoint with Shield
// gives `Digit:WeakPointshowShield Digit:WeakPointfadeShield`, and two empty strings give
// `Digit:show Digit:fade`. The space at the end keeps each piece apart from the next.
std::string digitStyles()
{
    std::string names;
    for (const char* type : { "", "WeakPoint", "Spoiled" }) {
        for (const char* look : { "", "Shield", "Skill", "SkillShield" })
            names += fmt::format("Digit:{0}show{1} Digit:{0}fade{1} ", type, look);
    }
    return names;
}

// Repeats the pattern for places 1 to 3: `soul:rare{0} ` becomes `soul:rare1 soul:rare2 soul:rare3
// `. The pattern must end in a space, or the last name of one copy would run into the first of the
// next.
std::string forEachPlace(std::string_view pattern)
{
    return fmt::format(fmt::runtime(pattern), 1) + fmt::format(fmt::runtime(pattern), 2)
        + fmt::format(fmt::runtime(pattern), 3);
}

// A `#` passes through forEachPlace untouched and is spread over the digits by the test, so
// `comboCount_{0}:num_#` stands for 30 labels. The fourth rarity is written out because
// forEachPlace stops at three.
const contract::Rows ROWS{
    { { ThumbnailAttack, ThumbnailSphere, InterruptPrepare, Vanish, HpDamage, HpDamageWhite, SkillSelected,
          SkillCanceled, Block, DodgeLabel, Destroy, GetSphere, MultiSkillDamageLabelEffect,
          MultiSkillThumbnailEffect },
        "!end" },
    { { ThumbnailSkill, ThumbnailArtifactSkill, TransformationKeep, ActiveArtifact, ChargeEnergy }, "-end" },
    { { TransformationReady }, "effect:show !end" },
    { { TransformationBarIncrement }, "effect:show" },
    { { MultiSkill, TransformationMulti }, "scene:start !showSkillName !hideSkillName !end" },
    { { MultiFever }, "!end" },
    { { MultiStampAttack }, "Balloon Icon Label !end" },

    { { DamageLabel },
        digitStyles()
            + "Digit:miss Digit!showEnd Digit!fadeEnd Digit!missEnd Num:num_# Num:num_ex NumColored:num_# "
              "NumColored:num_ex" },
    { { Critical },
        "labelWrapper:barrage effectWrapper:barrage label:hide label!end effect:fire effect:water effect:forest "
        "effect:light effect:dark" },
    { { BarrageTotal }, "barrageTotal:show barrageTotal:hide !end" },
    { { Combo },
        "comboLabel:show "
            + forEachPlace("comboNumber_{0}:show comboNumber_{0}:hidden comboCount_{0}:num_# "
                           "comboCountShadow1_{0}:num_# comboCountFrame_{0}:num_# ") },
    { { BarrageCount },
        "barrageLabel:show "
            + forEachPlace("barrageNumber_{0}:show barrageNumber_{0}:hidden barrageCount_{0}:num_# ") },

    { { Chain2, ChainEnhanced },
        forEachPlace("countAtk:digit{0} atkCount_{0}:num_# ") + "effect:start atk:start !end" },
    { { MultiChain, MultiChainEnhanced }, "effect:start !end" },
    { { GetShizuku }, "getShizuku:show count !setItemCount !end" },
    { { GetSoul },
        forEachPlace("soul:rare{0} rarity:rare{0} ")
            + "soul:rare4 rarity:rare4 getSoul:show count !showRarity !setItemCount !end" },
    { { GetItemMark }, "effect:get count !setItemCount !end" },
    { { TimeLimit },
        "scene:timeUp minute1:num_# minute2:num_# second1:num_# second2:num_# milliSecond1:num_# milliSecond2:num_#" },
};

}
