/*
 * Swaps signboards in and out of the parent node and ties one kind of them to events in a cut-in
 * animation. Both kinds go through replaceSignboard, so a new board removes the old one at once,
 * whichever asked for it. update steps the board and the cut-in, and drops a board that has become
 * invisible.
 */
#include "game/battle/hud/displays/SkillAnnouncer.h"

#include "engine/scene/View.h"
#include "game/battle/hud/cutin/createMultiCutIn.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/platform/sound/voices/EnemyVoiceEngine.h"

#include <climits>

namespace korvan {

using namespace engine;

namespace {
constexpr int SIGNBOARD_Z = INT_MAX - 1;
}

void SkillAnnouncer::playEnemySkillKanban(const SharedEnemySkill& skill, Element element)
{
    // No skill clears the board immediately, without the exit animation that cleanupSkillKanban
    // plays.
    if (!skill)
        return replaceSignboard(nullptr);
    replaceSignboard(BikeKanban::create(token, skill->getName(), element, true, false), [token = token, skill] {
        if (EnemyVoiceEngine::getInstance()->canSayEnemyVoice())
            EnemyVoiceEngine::getInstance()->say(token, rows::EnemySkill(skill->getFbs()));
    });
}

void SkillAnnouncer::cleanupSkillKanban()
{
    if (signboard)
        signboard->playExitAnimation();
}

void SkillAnnouncer::createMultiSkillCutinQav(const std::shared_ptr<BikeUnit>& unit, std::function<void()> onDone,
    bool isTransformation, const std::string& skillName)
{
    // A request during a running cut-in is dropped whole: its onDone is not run.
    if (cutIn.isPlaying())
        return;
    QAVNode* animation = cutIn.play(
        parent, createMultiCutIn(token, isTransformation), { 0, visibleSize().height }, 0, std::move(onDone));
    if (!animation)
        return;

    // Everything is captured by value, since the voice is played later, when the board enters, and
    // the caller's references may be gone by then.
    const auto speak = [token = token, unit, isTransformation] {
        if (unit && isTransformation)
            unit->sayTransformationVoice(token);
        else if (unit)
            unit->saySkillExecutionVoice(token);
    };
    animation->getAnimation().AddEventHandler("showSkillName", [this, skillName, speak] {
        replaceSignboard(BikeKanban::create(token, skillName, Element::RAINBOW, false, true), speak);
    });
    animation->getAnimation().AddEventHandler("hideSkillName", [this] { cleanupSkillKanban(); });
}

void SkillAnnouncer::update(float seconds)
{
    if (signboard) {
        signboard->updateKanban(seconds);
        // Removal waits for the board to become invisible, so an exit animation can play out
        // first.
        if (!signboard->isVisible())
            replaceSignboard(nullptr);
    }
    cutIn.step(seconds);
}

void SkillAnnouncer::replaceSignboard(Ref<BikeKanban> newSignboard, std::function<void()> onEnter)
{
    if (signboard)
        signboard->removeFromParent();
    // Assigns and tests in one step: with null the old board is released and nothing takes its
    // place.
    if ((signboard = std::move(newSignboard))) {
        parent.addChild(signboard, SIGNBOARD_Z);
        signboard->playEnterAnimation(std::move(onEnter));
    }
}

}
