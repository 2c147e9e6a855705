/*
 * Counts up what a duel has brought: first the currency, then the player's experience with its
 * rank-ups, then the experience of the units. One field says which number the frame update
 * advances; it is set to none while something else plays, and each count starts the next when it
 * has arrived. The amounts come from comparing the state kept from before the duel with the
 * present one. Nothing moves until startAnimation is called, and after the last count a single tap
 * leaves.
 */
#include "game/screens/results/BikeDeathPartyResultBonusScene.h"

#include "engine/text/Label.h"
#include "game/assets/assetPath.h"
#include "game/base/CurrencyUtil.h"
#include "game/base/StringResource.h"
#include "game/base/translated.h"
#include "game/master/owned/Unit2.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/results/BikeBattleResultLayer.h"
#include "game/screens/results/duel/leaveDuelResult.h"
#include "game/screens/results/player/countRank.h"
#include "game/screens/results/player/playerNews.h"
#include "game/screens/results/shared/typography.h"
#include "game/screens/results/units/BikeResultUnitNode.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/LineMessageNode.h"
#include "game/ui/widgets/ProgressBarNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "game/userdata/duels/DeathPartyResult.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag {
    STREAK = 1,
    SC1_CAPTION = 8,
    SC1 = 9,
    EXPERIENCE_CAPTION = 10,
    EXPERIENCE = 12,
    REMAINING = 14,
    BAR = 16,
    BAR_GROUND = 17,
    RANK_UP = 18,
    UNIT_CAPTION = 20,
    UNIT_EXPERIENCE = 21,
    FIRST_UNIT = 22,
};

// The layout's holders for them have the tags 22 to 26.
constexpr size_t MOST_UNITS = 5;
constexpr float RANK_UP_SCALE = 0.55f; // it leaves the bar in sight

// What the result has made of each unit of the deck, without those that have gone meanwhile.
void forEachGrownUnit(const std::function<void(std::shared_ptr<Unit2> before, std::shared_ptr<Unit2> after)>& visit)
{
    for (const auto& before : DeathPartyResult::getInstance()->getBeforeUnits()) {
        if (const auto after = Unit2::get(before->getID()))
            visit(before, after);
    }
}

}

void BikeDeathPartyResultBonusScene::getRequiredAssets(AssetNames& files)
{
    BikeDeathPartyResultUnitNode::getRequiredAssets(files);
    LineMessageNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::DeathPartyResultBlock, Resources::QAV::TypographyRankUp);
}

// Takes in each grown unit, also those beyond the five that addUnits shows.
void BikeDeathPartyResultBonusScene::getRequiredContentAssets(AssetNames& files)
{
    forEachGrownUnit(
        [&](const auto& before, const auto& after) { ResultUnitBar::getRequiredContentAssets(files, before, after); });
}

bool BikeDeathPartyResultBonusScene::init(const AssetToken& granted, Callback onEnd)
{
    const auto* before = DeathPartyResult::getInstance();
    // Without the duel as it was before there is neither a streak to show nor a host to ask about
    // when leaving, so the scene isn't made.
    duel = before->getBeforeDpCurrent();
    if (!duel || !SceneBase::init(granted))
        return false;
    onFinished = std::move(onEnd);
    setAndroidBackKeyEnabled(false);
    setVisible(false);

    // What was won is the difference: with 1200 before and 1500 now, it counts to 300.
    sc1 = RollingNumber(static_cast<int>(UserData::getInstance()->getSC()) - before->getBeforeSc1());
    experience = countRank({ before->getBeforeRank(), before->getBeforeRankExp() });
    unitExperience = RollingNumber(before->getBonusUnitExp());

    layout = addScreenLayout(*this, token, Resources::Layout::DeathPartyResultBlock);
    // These are the parts that fade in later. The streak isn't among them and stands there from
    // the start.
    layout->hideChildren({ SC1_CAPTION, SC1, EXPERIENCE_CAPTION, EXPERIENCE, REMAINING, BAR, BAR_GROUND, UNIT_CAPTION,
        UNIT_EXPERIENCE });
    label(STREAK)->setString(fmt::format("w{}", duel->getOtherContinuousWinCount()));
    layout->child<ProgressBarNode>(BAR)->setValue(experience.getPercent());
    addUnits();
    addListener({ .swallows = true, .onBegan = [this](const Touch&) { return onTouched(); } });
    return true;
}

Label* BikeDeathPartyResultBonusScene::label(int tag) const
{
    return layout->child<Label>(tag);
}

void BikeDeathPartyResultBonusScene::addUnits()
{
    forEachGrownUnit([this](const auto& before, const auto& after) {
        // This leaves only the visit to one unit; the loop goes on, and the remaining units end
        // here as well.
        if (units.size() == MOST_UNITS)
            return;
        Node* holder = layout->child(FIRST_UNIT + static_cast<int>(units.size()));
        const auto unit = BikeDeathPartyResultUnitNode::create(token, before, after);
        unit->setPosition({ holder->getContentSize().width / 2, holder->getContentSize().height / 2 });
        unit->setVisible(false);
        holder->addChild(unit);
        units.push_back(unit);
    });
}

void BikeDeathPartyResultBonusScene::startAnimation()
{
    setVisible(true);
    scheduleUpdate();
    startSc1();
}

void BikeDeathPartyResultBonusScene::update(float seconds)
{
    switch (counting) {
    case Count::NONE: return;
    case Count::SC1: return updateShizuku(seconds);
    case Count::EXPERIENCE: return updateProgressBar(seconds);
    case Count::UNITS: return updateUnitExp(seconds);
    }
}

void BikeDeathPartyResultBonusScene::startSc1()
{
    label(SC1)->setString("0");
    BikeBattleResultLayer::playFadeInAnimation(label(SC1_CAPTION));
    BikeBattleResultLayer::playFadeInAnimation(label(SC1));
    // This number runs while its label is still fading in. The other two wait until their fades
    // are over.
    counting = Count::SC1;
}

void BikeDeathPartyResultBonusScene::updateShizuku(float seconds)
{
    sc1.advance(seconds);
    label(SC1)->setString(CurrencyUtil::getFormatedSc1(sc1.getValue()));
    ticking.setPlaying(!sc1.isAtTarget());
    // The label has been written by now, so it ends on the full amount. startExperience changes
    // the count, which keeps this from happening twice.
    if (sc1.isAtTarget())
        startExperience();
}

void BikeDeathPartyResultBonusScene::startExperience()
{
    counting = Count::NONE;
    // Fills in the texts before they fade in, so that no old content shows.
    showExperience();
    for (const Tag tag : { EXPERIENCE_CAPTION, EXPERIENCE, BAR_GROUND })
        BikeBattleResultLayer::playFadeInAnimation(layout->child(tag));
    // A fade makes its node visible, so without this check it would bring back the label that
    // showExperience has just hidden.
    if (experience.getNeeded() > 0)
        BikeBattleResultLayer::playFadeInAnimation(label(REMAINING));
    BikeBattleResultLayer::playFadeInAnimation(layout->child(BAR), 0, [this] { counting = Count::EXPERIENCE; });
}

void BikeDeathPartyResultBonusScene::updateProgressBar(float seconds)
{
    gainedExperience += experience.advanceByTime(seconds);
    layout->child<ProgressBarNode>(BAR)->setValue(experience.getPercent());
    showExperience();

    ticking.setPlaying(!experience.isFinished() && !experience.isLevelFull());
    // The end is asked for first: if the experience runs out just as the level fills, the units
    // follow without a rank-up here.
    if (experience.isFinished())
        startUnits();
    else if (experience.isLevelFull())
        playRankUp();
}

void BikeDeathPartyResultBonusScene::showExperience()
{
    // The sum of the frames' gains is cut to a whole number and may fall short, as 249.97 would
    // show 249. At the end the exact distance is shown instead.
    const int gained = experience.isFinished() ? experience.getDistance() : static_cast<int>(gainedExperience);
    label(EXPERIENCE)->setString(LayoutLoader::getFormatedNumber(gained));
    label(REMAINING)->setString(translated("ランク{}まで {}", experience.getLevel() + 1,
        tableText("bike_bike_result_01.20", LayoutLoader::getFormatedNumber(experience.getRemaining()))));
    label(REMAINING)->setVisible(experience.getNeeded() > 0);
}

// The bar stands still while the lettering and then the news lines play. Only after them does the
// next level start and the count go on, so a gain over several ranks comes back here for each one.
void BikeDeathPartyResultBonusScene::playRankUp()
{
    counting = Count::NONE;
    MenuSound::play(MenuSound::LEVEL_UP);
    const auto goOn = [this] {
        experience.startNextLevel();
        counting = Count::EXPERIENCE;
    };
    const auto tellNews = [this, goOn] {
        // Asked before startNextLevel, so the level passed on is the one that has just been
        // filled.
        LineMessageNode::playEach(token, this, nullptr, playerNews::ofLevelUp(experience.getLevel(), false), goOn,
            UIUtil::KEEP_LINE_MESSAGE_DURATION);
    };
    // There may be no node to scale, so the result is checked.
    if (QAVNode* text = playTypography(token, layout->child(RANK_UP), Resources::QAV::TypographyRankUp, tellNews))
        text->setScale(RANK_UP_SCALE);
}

void BikeDeathPartyResultBonusScene::startUnits()
{
    counting = Count::NONE;
    label(UNIT_EXPERIENCE)->setString("0");
    BikeBattleResultLayer::playFadeInAnimation(label(UNIT_EXPERIENCE));
    for (BikeDeathPartyResultUnitNode* unit : units)
        BikeBattleResultLayer::playFadeInAnimationFromBottom(unit);
    // Caption, number and units take equally long to come in, so the callback of one is enough to
    // start them all together. Each unit is given the same bonus that the number counts to.
    BikeBattleResultLayer::playFadeInAnimation(label(UNIT_CAPTION), 0, [this] {
        for (BikeDeathPartyResultUnitNode* unit : units)
            unit->startAnimation(DeathPartyResult::getInstance()->getBonusUnitExp(), 1, {});
        counting = Count::UNITS;
    });
}

void BikeDeathPartyResultBonusScene::updateUnitExp(float seconds)
{
    unitExperience.advance(seconds);
    label(UNIT_EXPERIENCE)->setString(LayoutLoader::getFormatedNumber(unitExperience.getValue()));
    ticking.setPlaying(!unitExperience.isAtTarget());
    if (!unitExperience.isAtTarget())
        return;
    // Ends the counting for good, and only now does a tap have an effect.
    counting = Count::NONE;
    isWaitingForTap = true;
}

bool BikeDeathPartyResultBonusScene::onTouched()
{
    // The exchange lets one tap through, so the scene is left once. Other touches are not claimed.
    if (!std::exchange(isWaitingForTap, false))
        return false;
    leaveDuelResult(duel->isHost(), onFinished);
    return true;
}

}
