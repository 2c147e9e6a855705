#include "game/screens/home/arrival/ArrivalSequence.h"

#include "game/screens/home/HomeScene.h"

namespace korvan {

ArrivalSequence::Step ArrivalSequence::chooseFirstStep() const
{
    if (getRule(Step::MultiplayTutorialNovel).isDue(scene))
        return Step::MultiplayTutorialNovel;
    if (scene.shouldStartTutorial())
        return Step::CleanUp;
    if (scene.getLaunchFromTitle())
        return Step::RenewalNovel;
    return scene.getIsShowQuestSection() ? Step::OpenMusicLineMessage : Step::LoginBonus;
}

void ArrivalSequence::goOnFrom(Step step)
{
    next = step;
    hasStepEnded.reset();
}

void ArrivalSequence::update()
{
    while (next && !isWaiting())
        take(getRule(*next));
}

bool ArrivalSequence::isWaiting() const
{
    const auto hasEnded = hasStepEnded.lock();
    return hasEnded && !*hasEnded;
}

void ArrivalSequence::take(const Rule& rule)
{
    if (rule.step == Step::CleanUp)
        stop();
    else
        next = static_cast<Step>(static_cast<int>(rule.step) + 1);
    if (!rule.isDue(scene))
        return;

    if (rule.skipsTo)
        next = rule.skipsTo;
    const auto hasEnded = std::make_shared<bool>(false);
    hasStepEnded = hasEnded;
    rule.show(scene, [hasEnded] { *hasEnded = true; });
}

}
