/*
 * Announces a skill with a movie, a picture of whoever uses it and a signboard with the skill's
 * name. startSkillCutIn() condenses the action into an Actor, adds the hidden picture and starts
 * the movie, whose events bring the signboard in and send it out. updateSpecialSkillLayer() then
 * steps the movie, lays the picture over the movie's "unit" part, and removes the signboard once
 * its exit is over. The picture ends with the movie, but the signboard has a life of its own and
 * may outlast it.
 */
#include "game/battle/hud/SpecialSkillAnimLayer.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/BikeAssetFeature.h"
#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/battle/hud/BikeKanban.h"
#include "game/battle/hud/BikeUnitLayerBase.h"
#include "game/battle/hud/designArea.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/enemies/EnemyMaster.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/master/owned/Unit2.h"
#include "game/master/skills/SkillMaster.h"
#include "game/platform/sound/voices/EnemyVoiceEngine.h"
#include "game/ui/animation/movies.h"
#include "game/ui/removeAndForget.h"
#include "game/ui/units/circles.h"
#include "game/userdata/settings/UserSettings.h"
#include "game/userdata/units/Artifact.h"

namespace korvan {

using namespace engine;

namespace {

enum Z { ANIMATION_Z = 1, PICTURE_Z, SIGNBOARD_Z };

}

// Whoever the cut-in announces.
struct SpecialSkillAnimLayer::Actor {
    Resources::QAV animation;
    Element element;
    std::string skillName;
    std::string picture;
    bool isBigPicture = false;
    bool isEnemy = false;
    std::function<void()> speak;

    // A unit comes first, then an artifact; whatever is left is taken for an enemy. ofEnemy() uses
    // the enemy unchecked, so an action must have one of the three.
    static Actor of(const BikeBattleAction& action, const AssetToken& token)
    {
        if (action.getSubjectUnit())
            return ofUnit(action, token);
        return action.getSubjectAf() ? ofArtifact(*action.getSubjectAf()) : ofEnemy(action, token);
    }

    static Actor ofUnit(const BikeBattleAction& action, const AssetToken& token)
    {
        const auto unit = action.getSubjectUnit();
        const UnitMaster& master = *unit->getUnit()->getUnitMaster();
        // The voice is needed only when the signboard comes in, so the lambda carries its own
        // copies and doesn't reach back to the action.
        const auto speak = [unit, token, transforms = action.getIsTransformation()] {
            if (transforms)
                unit->sayTransformationVoice(token);
            else
                unit->saySkillExecutionVoice(token);
        };
        const auto skill = action.getUnitSkill();
        return { Resources::QAV::SkillBegin, master.getElement(), skill ? skill->getName() : "", master.getImagePath(),
            master.getIsBigImage(), false, speak };
    }

    static Actor ofArtifact(const BikeAf& af)
    {
        // An artifact leaves the remaining fields at their defaults: standard picture, own side
        // and no voice.
        const auto skill = af.getSkill();
        return { Resources::QAV::SkillBeginArtifact, af.getAf()->getElement(), skill ? skill->getName() : "",
            af.getAf()->getImagePath() };
    }

    static Actor ofEnemy(const BikeBattleAction& action, const AssetToken& token)
    {
        const BikeEnemy& enemy = *action.getSubjectEnemy();
        const auto master = enemy.getSrcEnemy()->getUnitMaster();
        const SharedEnemySkill& skill = action.getEnemySkill();
        // Captures a copy of the skill, not the reference to it. Without a skill the enemy stays
        // silent and the signboard's name is empty.
        const auto speak = [token, skill] {
            if (skill && EnemyVoiceEngine::getInstance()->canSayEnemyVoice())
                EnemyVoiceEngine::getInstance()->say(token, rows::EnemySkill::find(skill->getId()));
        };
        return { Resources::QAV::InterruptBegin, enemy.getElement(), skill ? skill->getName() : "",
            enemy.getImagePath(), master && master->getIsBigImage(), true, speak };
    }
};

void SpecialSkillAnimLayer::getRequiredAssets(AssetNames& files)
{
    BikeKanban::getRequiredAssets(files);
    addAssets(files, Resources::QAV::SkillBegin, Resources::QAV::SkillBeginArtifact);
}

void SpecialSkillAnimLayer::getRequiredContentAssets(AssetNames& files, const BikeAssetFeature& features)
{
    if (features.getFeatureAvailable(BikeAssetFeature::INTERRUPT_SKILL))
        addAssets(files, Resources::QAV::InterruptBegin);
}

bool SpecialSkillAnimLayer::init(const AssetToken& assets)
{
    token = assets;
    setPositionX(ScreenResolution::getOffsetXForSuperWideScreen());
    return true;
}

void SpecialSkillAnimLayer::startSkillCutIn(
    const std::shared_ptr<BikeBattleAction>& action, std::function<void()> onEnd)
{
    // Clears the fields and children of a cut-in that still plays, before they are filled again.
    // Its own `onEnd` is dropped.
    cancelCutIn();
    const Actor actor = Actor::of(*action, token);
    isBigPicture = actor.isBigPicture;
    isEnemySide = actor.isEnemy;

    pictureSprite = add(AssetFileUtils::getSprite(token, actor.picture), PICTURE_Z);
    pictureSprite->setVisible(false);

    // The picture goes before `onEnd` is called, because that may start the next cut-in, whose
    // picture would then be the one removed. The signboard is left to finish its exit.
    const auto end = [this, onEnd] {
        removeAndForget(pictureSprite);
        callIfSet(onEnd);
    };
    QAVNode* animation =
        cutIn.play(*this, createEffect(token, actor.animation), { 0, visibleSize().height }, ANIMATION_Z, end);
    if (!animation)
        return;

    // In lightweight mode the movie is hidden but still plays, as its events bring in the
    // signboard and its end leads to `onEnd`.
    animation->setVisible(!UserSettings::isBattleLightweightMode());
    // The actor is captured by value: it is local to this method, and the event comes later.
    animation->getAnimation().AddEventHandler("showSkillName", [this, actor] { showSignboard(actor); });
    animation->getAnimation().AddEventHandler("hideSkillName", [this] {
        if (signboard)
            signboard->playExitAnimation();
    });
    setCircleElement(animation, actor.element);
}

void SpecialSkillAnimLayer::cancelCutIn()
{
    cutIn.clear();
    removeAllChildren();
    // Removing the children leaves these pointers dangling, and both showSignboard() and
    // updateSpecialSkillLayer() test the signboard against null.
    pictureSprite = signboard = nullptr;
}

void SpecialSkillAnimLayer::updateSpecialSkillLayer(float seconds)
{
    // This step may fire the events and also end the cut-in, which takes the picture away.
    // followCutIn() then relies on finding no movie, since it uses the picture unchecked.
    cutIn.step(seconds);
    followCutIn();
    if (!signboard)
        return;

    signboard->updateKanban(seconds);
    // An invisible signboard is one whose exit is over.
    if (!signboard->isVisible())
        removeAndForget(signboard);
}

void SpecialSkillAnimLayer::showSignboard(const Actor& actor)
{
    // The name event may come while an earlier signboard still hangs there; just one is kept.
    if (signboard)
        signboard->removeFromParent();
    const auto board = BikeKanban::create(token, actor.skillName, actor.element, actor.isEnemy, false);
    board->playEnterAnimation(actor.speak);
    signboard = add(board, SIGNBOARD_Z);
}

void SpecialSkillAnimLayer::followCutIn()
{
    const QAV::Movie* movie = cutIn.findMovie("unit");
    if (!movie)
        return;

    // How much lower a big picture stands than a standard one. For a height of 640 it is (0,
    // -100), and for a standard picture (0, 0).
    const Point drop = BikeUnitLayerBase::getUnitSpritePosition(pictureSprite->getContentSize(), isBigPicture)
        - BikeUnitLayerBase::SPRITE_POSITION;
    // The drop is in the picture's own scale, so it shrinks with the movie: at a vertical scale of
    // 0.5, -100 becomes -50.
    syncSpriteWithQAVMovie(pictureSprite, movie, Point(0, visibleSize().height) + drop * movie->GetScaleY(),
        { .isMirrored = isEnemySide });
}

}
