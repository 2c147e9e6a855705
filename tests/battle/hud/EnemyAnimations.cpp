// What the enemy's renderers ask of their animations.
#include "tests/battle/hud/AnimationContract.h"

namespace {

using enum korvan::Resources::QAV;

// No one reads this constant by name: its constructor appends the rows to the shared list at
// program start. `scene!end` wants the event on that one movie, while `!end` accepts it on any.
const contract::Rows ROWS{
    { { EnemyAttackStart }, "!startZoom !fire !end" },
    { { SkillEmit, FieldBuffSkillEmit, Counter, BuffHoTContinue, SkillAttackShootFire, SkillAttackShootWater,
          SkillAttackShootForest, SkillAttackShootLight, SkillAttackShootDark },
        "!end" },
    { { LongDistanceBattle },
        "!enemyAttackCharge !shake !enemyAttackFire !enemyAttackChangeViewBegin !enemyAttackEnd enemy cloud "
        "cloudHorizontal" },
    { { BgCloud, BgCloudHorizontal, BgCloudIdea, BgCloudHorizontalIdea }, "-end" },
    { { Ruin }, "scene:exit scene!end" },
};

}
