/*
 * Copies what a resumed run needs into the battle state and then has that state saved. First come
 * the values of the stage part that the course names as its save target, then the scene's state;
 * the write itself has to be last to include them.
 */
#include "game/battle/scene/run/saveRun.h"

#include "game/battle/ride/BikeActionController.h"
#include "game/battle/ride/BikeMapSequence.h"
#include "game/battle/rules/BattleScript.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/scene/BattleRun.h"

namespace korvan {

void saveBikeState(const BattleRun& run, Saving saving)
{
    BikeState& battle = run.battle;
    const BikeMapSequence& course = run.ride->getMapSequence();
    const bool isReported = run.quest->getQuestEndResponse() != nullptr;
    // Nothing is written for a script that isn't saved, a course with tutorial parts, a shared
    // run, or a quest whose end the server has already answered.
    if (!BattleScript::ofRun().isSaved() || course.getTutorialPartsCount() > 0 || battle.isSharedRun() || isReported)
        return;

    // Only the part is tested, not the block. Without a part the stage values saved earlier stay
    // as they are, and the rest is still saved.
    if (const auto [part, block] = course.getSaveTargetStageTile(); part) {
        battle.setSavedStagePartsId(part->getId());
        battle.setSavedStagePartsSpeedRange(part->getSpeedRange());
        battle.setSavedStagePartsSlideSpeed(part->getSlideSpeed());
        battle.setSavedStagePartsTrapDamage(part->getTrapDamage());
        battle.setSavedStagePartsIsFever(part->getIsFever());
        battle.setSavedStagePartsIsRemovedOnBattleProgression(part->getIsRemovedOnBattleProgression());
        battle.setSavedStagePartsLeftPos(block);
        battle.setStagePartsSpheresElement(part->getSpheresElement());
    }
    battle.setSavedBikeSceneState(run.state);
    if (saving == Saving::Waited)
        battle.saveAndWait();
    else
        battle.save();
}

void saveUnlessRanking(const BattleRun& run, Saving saving)
{
    if (!run.battle.isRanking())
        saveBikeState(run, saving);
}

}
