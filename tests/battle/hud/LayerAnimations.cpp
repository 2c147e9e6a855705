// What the layers, the bike and the party's renderers ask of their animations.
#include "tests/battle/hud/AnimationContract.h"

namespace {

using enum korvan::Resources::QAV;

// The movie named bike with the poses it can be put into, each word a movie and a label joined by
// a colon. TheBikePosesWithItsRidersAndShowsWhatItIsTold reads the same pairs back, such as
// aerial_jump from bike. The rows for bikes, lantern and riders share the list, because those
// animations are posed together and a label missing from one would leave it out of step. The
// trailing space must stay: the rows append further words directly.
const std::string POSES = "bike:idle bike:jump bike:aerial_jump bike:landing bike:fall bike:fall_landing bike:rise "
                          "bike:knockBack bike:knockBackFall bike:fly ";
// The five labels of magicCircle, kept apart because two rows use them before words of their own;
// here too the last space separates what is appended. Rows whose labels sit on another movie, such
// as effect or chargeAura, spell the elements out instead.
const std::string ELEMENTS =
    "magicCircle:fire magicCircle:water magicCircle:forest magicCircle:light magicCircle:dark ";

// A row pairs a list of animations, given as enumerators or as paths, with one string of words
// parted by spaces. An animation may stand in several rows: TypographyBattle has !end from the row
// it shares with the other big texts and its counters from its own. When a string is split over
// source lines, each piece but the last ends in a space, or two words would fuse. Digit labels are
// written with #: where the fever row has chain_1:Fever_#, the layer test reads Fever_7 for a
// chain of 7.
const contract::Rows ROWS{
    { { BikeBase00, "bike/bike_skin/qav/paper/Bike.qav", "bike/bike_skin/qav/violet/Bike.qav" },
        POSES + "bikeBody man:idle man:hidden" },
    { { "bike/bike_skin/qav/violet/Lantern.qav" }, POSES + "bikeBody" },
    { { GirlRiding01, GirlRiding02, GirlRidingNeko, GirlRidingSkateboard, GirlRidingLirel }, POSES + "girl:idle" },
    { { Flight, Magnet, RubMagnet, Invincible, Levitation, Smoke1, Smoke2, EnemyAttackCharge, EnemyAttackCharge2,
          TrapAttackBg },
        "-end" },
    { { "unit/qav/Field_Water/Field.qav", "unit/qav/Field_Light/Field.qav" }, "scene:exit scene!end" },
    { { EnemyInterruptCharge }, "!sound -end" },
    { { GetItem, CamouflageDamage, ShieldStart, ShieldDamage, ShieldBreak, ElecShockContinue,
          "unit/qav/Convert/Effect.qav" },
        "!end" },

    { { MagicCircle, MagicCircleHighRarity }, ELEMENTS + "scene:vertical" },
    { { MagicCircleLimitBreakBack, MagicCircleLimitBreakFront },
        "limitBreak:limitBreak_1 limitBreak:limitBreak_9 effect:fire effect:water effect:forest effect:light "
        "effect:dark" },
    { { UnitFirstTime2 }, "magicCircle unit !showUnit !showIntroScene !end" },
    { { Unit }, "!inEnd scene:out scene!end" },
    { { SkillBegin, SkillBeginArtifact, InterruptBegin }, ELEMENTS + "unit !showSkillName !hideSkillName !end" },
    { { MultiSkill, TransformationMulti }, "scene:start myUnit otherUnit !showSkillName !hideSkillName !end" },
    { { TransformationMulti }, "!transformation" },
    { { BattleMotion },
        "scene:skillAttack2 scene:skillAttack2WhiteEnd scene:skillAttack2Miss leaderUnit enemy skillAttackShoot "
        "skillBullet scene!skillChargeStart scene!skillBulletPrepare scene!skillBulletShoot scene!startSkillWhiteIn "
        "scene!skillHit scene!skillBlackFade scene!showSkillDamage scene!skillHitZoomOut scene!hideSkillDamage "
        "scene!skillAttackEnd" },
    { { SkillUnitRise, SkillCharge, SkillAttackShoot }, "!end" },
    { { SkillCharge },
        "chargeAura:fire chargeAura:water chargeAura:forest chargeAura:light chargeAura:dark chargeAura:shoot" },
    { { SkillAttackShoot }, "effect:fire effect:water effect:forest effect:light effect:dark" },
    { { TransformationMultiEffect }, "scene:start !end" },

    { { TypographyWin, TypographyLose, TypographyBattle, TypographyBossBattle, BossBattleUmbrix, TypographyCleared,
          TypographyFever, TypographyFeverBoost, RaidWin, RaidLose, RaidTimeUp, RaidFailure },
        "!end" },
    { { TypographyBattle },
        "!showBattleCount_1 !showBattleCount_2 !showBattleCountTotal_1 !showBattleCountTotal_2 "
        "!showBattleCountGlow_1 !showBattleCountGlow_2 !showBattleCountTotalGlow_1 !showBattleCountTotalGlow_2 "
        "battleCount_1:Battle_# battleCount_2:Battle_# battleCountTotal_1:Battle_# battleCountTotal_2:Battle_# "
        "battleCountGlow_1:Battle_# battleCountGlow_2:Battle_# "
        "battleCountTotalGlow_1:Battle_# battleCountTotalGlow_2:Battle_#" },
    { { TypographyFever },
        "chainBonusPosition:digit2 chainBonusPosition:digit3 chain_1:Fever_# chain_2:Fever_# chain_3:Fever_# "
        "chainWhite_1:Fever_# chainWhite_2:Fever_# chainWhite_3:Fever_# "
        "chainShadow_1:Fever_# chainShadow_2:Fever_# chainShadow_3:Fever_#" },
};

}
