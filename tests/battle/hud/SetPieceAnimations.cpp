// What the barrage, the changes of form and the making of an artifact ask of their animations.
#include "tests/battle/hud/AnimationContract.h"

namespace {

using enum korvan::Resources::QAV;

// Each shared part ends in a space, so that what is appended starts a new word; without it "!end"
// and the next name would run together.
const std::string OLD_FORM = "unitBefore unitColorBefore !startColorTransformBefore !sound1 !end ";
// Built from OLD_FORM, so it has to stay below it: these constants are initialised from top to
// bottom.
const std::string BOTH_FORMS = OLD_FORM
    + "!stopColorTransformBefore !hideUnitBefore unitAfter unitColorAfter !showUnitAfter !startColorTransformAfter "
      "!stopColorTransformAfter ";
const std::string OF_ENEMY = "!hideCircleBefore !startZoomOut !shake !sound2 ";

// A row holds a list of animations and the one string of names required of them. An animation
// whose needs differ gets its own row: the basic change of form also asks for "!shake", the reset
// does not, and the cut-in names nothing of the new form.
const contract::Rows ROWS{
    { { "unit/qav/Volley_Fire/Volley.qav", "unit/qav/Volley_Water/Volley.qav" },
        "effect!loopEnd effect:out effect!end" },
    { { TransformationBasicMotion }, BOTH_FORMS + "!shake" },
    { { TransformationResetBasicMotion }, BOTH_FORMS },
    { { "enemy/qav/ModeStay/Motion.qav", "enemy/qav/ModeSwitch/Motion.qav" },
        BOTH_FORMS + OF_ENEMY + "!showCircleAfter" },
    { { "enemy/qav/ModeCutIn/Motion.qav" }, OLD_FORM + OF_ENEMY },
    { { SkillMakeArtifactSingle0, SkillMakeArtifactSingle1, SkillMakeArtifactMulti0, SkillMakeArtifactMulti1 },
        "mcArtifact !show_artifact !hide_artifact !end" },
    { { TransformationBasicEffectBehind, TransformationBasicEffectFront, TransformationResetBasicEffectBehind,
          TransformationResetBasicEffectFront, "enemy/qav/ModeStay/Back.qav", "enemy/qav/ModeStay/Front.qav",
          "enemy/qav/ModeSwitch/Back.qav", "enemy/qav/ModeSwitch/Front.qav", "enemy/qav/ModeCutIn/Back.qav",
          "enemy/qav/ModeCutIn/Front.qav", SkillMakeArtifactFace, FieldBuffSkillEmit,
          "unit/qav/Field_Light/Sweep.qav" },
        "!end" },
};

}
