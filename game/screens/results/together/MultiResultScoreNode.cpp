/*
 * Counts a rider's damage, skills and chains up from frame to frame and then awards the badges.
 * init() builds the layout with the starting numbers, and startAnimation() schedules update(),
 * which advances them until all have arrived. Then showAchivement() plays the badges that were
 * earned, and the callback follows the last of them, or comes at once if there are none.
 */
#include "game/screens/results/together/MultiResultScoreNode.h"

#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/platform/sound/playEffect.h"
#include "game/ui/UIUtil.h"
#include "game/ui/animation/movies.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/UnitNode.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { DAMAGE_BADGE = 1, PERFECT_BADGE, LEADER };
// Children of the layout for damage, skills and chains, in the order in which init() fills
// `numbers`.
constexpr int NUMBERS[] = { 8, 4, 6 };
constexpr float SHORTEST_COUNT = 1; // also for a rider who has nothing to count, so that all get their badges together

}

void MultiResultScoreNode::getRequiredAssets(AssetNames& files)
{
    UnitNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::MultiResult00Contents, Resources::QAV::MultiResultAchievement,
        Resources::Sound::MultiMedal);
}

bool MultiResultScoreNode::init(const AssetToken& granted, const MultiResultScoreParams& shown, const Unit& leader)
{
    token = granted;
    score = shown;
    numbers = { RollingNumber(score.totalDamage), RollingNumber(score.multiSkillCount),
        RollingNumber(score.chainCount) };
    setCascadeOpacityEnabled(true);
    layout = loadLayout(token, Resources::Layout::MultiResult00Contents);
    addChild(layout);
    showNumbers();
    if (!leader)
        return true;

    const auto thumbnail = UnitNode::create(token);
    thumbnail->setStatusLabelVisibility(false);
    thumbnail->setUnit(leader);
    thumbnail->setLevelLabelMode(UnitNode::LevelLabelMode::Hidden);
    UIUtil::fixScaleToNode(layout->child(LEADER), thumbnail);
    return true;
}

void MultiResultScoreNode::startAnimation(Callback onEnd)
{
    onEnded = std::move(onEnd);
    // Where several of these nodes count side by side, passing a callback to just one keeps the
    // sound from being doubled; the medal sound follows the same rule.
    ticking.setPlaying(static_cast<bool>(onEnded));
    scheduleUpdate();
}

void MultiResultScoreNode::update(float seconds)
{
    countUpTime += seconds;
    for (RollingNumber& number : numbers)
        number.advance(seconds);
    showNumbers();
    // Both have to hold: numbers that arrive after 0.4 seconds still wait for the full second, and
    // slower ones are waited for beyond it.
    if (countUpTime < SHORTEST_COUNT || !std::ranges::all_of(numbers, &RollingNumber::isAtTarget))
        return;
    unscheduleUpdate();
    ticking.setPlaying(false);
    showAchivement();
}

void MultiResultScoreNode::showNumbers() const
{
    for (size_t i = 0; i < numbers.size(); ++i)
        layout->write(NUMBERS[i], std::to_string(numbers[i].getValue()));
}

void MultiResultScoreNode::showAchivement()
{
    if (onEnded)
        playEffect(token, Resources::Sound::MultiMedal);
    const bool isBest = score.damageRank == 1;
    // With both badges earned they start together, and only the perfect one carries the callback,
    // so it isn't called twice. With the damage badge alone, that one carries it.
    if (isBest)
        playBadge(DAMAGE_BADGE, "dmg1", score.perfectGame ? Callback() : onEnded);
    if (score.perfectGame)
        playBadge(PERFECT_BADGE, "nomiss", onEnded);
    if (!isBest && !score.perfectGame)
        callIfSet(onEnded);
}

void MultiResultScoreNode::playBadge(int place, const char* label, Callback onEnd) const
{
    // A badge that can't be created counts as played, or the result would wait for its end in
    // vain.
    const auto badge = QAVNode::create(assetPath(token, Resources::QAV::MultiResultAchievement));
    if (!badge)
        return callIfSet(onEnd);
    Node* holder = layout->child(place);
    badge->getAnimation().AddEventHandler("end", [onEnd = std::move(onEnd)] { callIfSet(onEnd); });
    badge->setPosition(holder->getContentSize().center());
    holder->addChild(badge);
    playLabel(badge, "scene", label);
}

}
