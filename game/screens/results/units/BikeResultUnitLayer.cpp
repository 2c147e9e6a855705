/*
 * Shows the experience that a run has brought to the party, as two rolling numbers and a bar for
 * each unit. init() works out the sums and fills the layout but keeps it hidden; startAnimation()
 * fades the parts in and then starts the numbers and the bars together. A Look sets the layout,
 * the kind of bar and what ends the animation: with SOLO the bars do, with SHARED the numbers.
 */
#include "game/screens/results/units/BikeResultUnitLayer.h"

#include "engine/actions/Actions.h"
#include "engine/text/Label.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/findRunBonuses.h"
#include "game/master/owned/Unit2.h"
#include "game/screens/results/BikeBattleResultLayer.h"
#include "game/screens/results/shared/bonusMarks.h"
#include "game/screens/results/shared/relayoutNodes.h"
#include "game/screens/results/units/BikeResultUnitNode.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

namespace {

constexpr float BAR_SECONDS = 1;
// As many as a Look has holders; addUnits() relies on it when it picks a holder by index.
constexpr size_t MOST_UNITS = 5;

// The same unit as the quest noted it before the run and as it is now, matched by id.
struct Growth {
    std::shared_ptr<Unit2> before;
    std::shared_ptr<Unit2> after;
};

// Without units that have gone meanwhile.
std::vector<Growth> findGrowth(const BikeQuest& quest)
{
    std::vector<Growth> growth;
    for (const auto& before : quest.getBeforeUnits()) {
        const auto after = before ? Unit2::get(before->getID()) : nullptr;
        if (after && growth.size() < MOST_UNITS)
            growth.push_back({ before, after });
    }
    return growth;
}

// Gives the different bar classes one signature with a common return type, so that a Look can
// store either.
template <class Bar>
Ref<ResultUnitBar> createBar(
    const AssetToken& token, const std::shared_ptr<Unit2>& before, const std::shared_ptr<Unit2>& after)
{
    return Bar::create(token, before, after);
}

}

const BikeResultUnitLayer::Look BikeResultUnitLayer::SOLO{ Resources::Layout::BikeResult02, { 9, 8, 7, 6, 5 },
    BikeResultUnitNode::getRequiredAssets, createBar<BikeResultUnitNode>, true };
// Its second and third holders are swapped compared with SOLO, so the second unit goes into child
// 7 and not 8.
const BikeResultUnitLayer::Look BikeResultUnitLayer::SHARED{ Resources::Layout::MultiResult02, { 9, 7, 8, 6, 5 },
    BattleResultUnitNode::getRequiredAssets, createBar<BattleResultUnitNode>, false };

void BikeResultUnitLayer::getRequiredAssets(AssetNames& files, const Look& look)
{
    look.addUnitAssets(files);
    addAssets(files, look.layout);
}

void BikeResultUnitLayer::getRequiredContentAssets(AssetNames& files, const Quest& quest)
{
    for (const auto& [before, after] : findGrowth(*quest))
        ResultUnitBar::getRequiredContentAssets(files, before, after);
}

bool BikeResultUnitLayer::init(const AssetToken& token, const Quest& quest, bool isTraining, const Look& chosen)
{
    // Only the address is kept, so a Look has to outlive the layer, as the two static ones do.
    look = &chosen;
    layout = loadLayout(token, look->layout);
    layout->hideChildren({ STREAK, BONUS, TICKET_ICON, TICKET_LABEL });
    layout->child(TRAINING)->setVisible(isTraining);
    addChild(layout);
    setVisible(false);

    const int gained = quest->getTotalGainedUnitExperience();
    bonuses = findRunBonuses(*quest, isTraining);
    // With 1000 gained and a total of 1200 after bonuses, the first number counts to 1000 and the
    // second to 200, while the bars are given the whole 1200.
    total = bonuses.withUnitBonus(gained);
    experience = RollingNumber(gained);
    bonus = RollingNumber(total - gained);
    label(EXPERIENCE)->setString("0");
    label(BONUS)->setString("0");
    addUnits(token, *quest);
    return true;
}

Label* BikeResultUnitLayer::label(Tag tag) const
{
    return layout->child<Label>(tag);
}

void BikeResultUnitLayer::addUnits(const AssetToken& token, const BikeQuest& quest)
{
    std::vector<Node*> holders;
    for (const int tag : look->holders)
        holders.push_back(layout->child(tag));
    for (const auto& [before, after] : findGrowth(quest)) {
        // The number of units placed so far is the index of the next free holder, so this has to
        // be read before the unit is added.
        Node* holder = holders[units.size()];
        const auto unit = look->createUnit(token, before, after);
        unit->setPosition({ holder->getContentSize().width / 2, holder->getContentSize().height / 2 });
        holder->addChild(unit);
        units.push_back(unit);
    }
    relayoutNodes(holders, units.size());
}

void BikeResultUnitLayer::startAnimation(Callback onEnd)
{
    onEnded = std::move(onEnd);
    setVisible(true);
    showBonusMarks({ layout->child(STREAK) }, bonuses.hasStreak(),
        { layout->child(TICKET_ICON), layout->child(TICKET_LABEL) }, bonuses.raisesUnitExperience());
    // Without a streak or a raised experience there is no bonus to announce, and the label stays
    // hidden as init() left it.
    if (bonuses.hasStreak() || bonuses.raisesUnitExperience())
        BikeBattleResultLayer::playFadeInAnimation(label(BONUS));
    BikeBattleResultLayer::playFadeInAnimation(layout->child(CAPTION));
    if (layout->child(TRAINING)->isVisible())
        BikeBattleResultLayer::playFadeInAnimation(layout->child(TRAINING));
    for (ResultUnitBar* unit : units)
        BikeBattleResultLayer::playFadeInAnimationFromBottom(unit);
    // Counting waits for this label, so the number doesn't move before it can be seen.
    BikeBattleResultLayer::playFadeInAnimation(label(EXPERIENCE), 0, [this] { startCounting(); });
}

void BikeResultUnitLayer::startCounting()
{
    scheduleUpdate();
    // Without units no bar would ever report its end, so the layer reports here. The numbers have
    // been scheduled already and still count up.
    if (units.empty() && look->waitsForBars)
        return onEnded();
    for (ResultUnitBar* unit : units)
        unit->startAnimation(total, BAR_SECONDS, [this] { onUnitDone(); });
}

void BikeResultUnitLayer::onUnitDone()
{
    // Bars are counted with either Look, but only SOLO waits for the last one and then a short
    // delay. With SHARED update() has the say.
    if (++unitsDone == units.size() && look->waitsForBars)
        runAction(actions::after(BikeBattleResultLayer::TAP_TO_NEXT_DELAY, onEnded));
}

void BikeResultUnitLayer::update(float seconds)
{
    // Checked before advancing, so the final values have been written by an earlier frame when the
    // counting stops.
    const bool isCounting = !experience.isAtTarget() || !bonus.isAtTarget();
    ticking.setPlaying(isCounting);
    if (!isCounting) {
        unscheduleUpdate();
        if (!look->waitsForBars)
            onEnded();
        return;
    }
    experience.advance(seconds);
    bonus.advance(seconds);
    label(EXPERIENCE)->setString(LayoutLoader::getFormatedNumber(experience.getValue()));
    label(BONUS)->setString(tableText("bike_bike_result_bonus", LayoutLoader::getFormatedNumber(bonus.getValue())));
}

void BikeResultUnitLayer::playEndAnimation(Callback onHidden)
{
    for (const Tag tag : { CAPTION, STREAK, TICKET_ICON, TICKET_LABEL, BONUS, TRAINING }) {
        // A tap may come while something is still fading in, and the two fades would work against
        // each other.
        layout->child(tag)->stopAllActions();
        BikeBattleResultLayer::playFadeOutAnimation(layout->child(tag));
    }
    for (ResultUnitBar* unit : units)
        BikeBattleResultLayer::playFadeOutAnimationFromBottom(unit);
    // Only this fade carries the callback, so it is called once and not for each part.
    BikeBattleResultLayer::playFadeOutAnimation(label(EXPERIENCE), std::move(onHidden));
}

}
