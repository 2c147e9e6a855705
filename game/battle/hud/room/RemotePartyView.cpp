/*
 * Compares another player's record with what the panel shows and starts an animation where they
 * differ. show takes in the record, while update moves bars, numbers and effects on by the time
 * passed, so both have to be called for a change to play out. The values last shown are kept here,
 * as they decide whether a change is a rise, a fall or nothing new. showDanger is separate from
 * show and has to be called as well for the blinking light and the shadow.
 */
#include "game/battle/hud/room/RemotePartyView.h"

#include "game/battle/hud/BikeBattleAnimation.h"
#include "game/battle/hud/SoulGaugeNode.h"
#include "game/battle/hud/effects/playByItself.h"
#include "game/battle/hud/effects/pulse.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/master/units/UnitMaster.h"
#include "game/ui/UIUtil.h"
#include "game/ui/animation/movies.h"
#include "game/ui/framedPictures.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag {
    EFFECT_HOLDER = 1,
    LEADER = 4,
    HP_BAR = 5,
    DYING_LIGHT = 10,
    SHADOW = 11,
    HP_LABEL = 25,
    SOUL_BAR = 27,
    NAME = 31,
    CHAIN_GUARD = 32,
    SOUL_FRAME = 33,
    CHAIN_GROUP_BESIDE_GAUGE = 34,
    CHAIN_GROUP = 35,
    SOUL_GLOW = 42,
    LIMIT_EDGE = 53,
    LIMIT_BAR = 54,
    LIMIT_MARK = 55,
    LIMIT_GAUGE_MARK = 56,
};
constexpr ChainStyles::Tags CHAIN_STYLES{ { 2, 47, 49 }, { 21, 46, 45 }, 44, 43 };
constexpr int CHAIN_LOCK[] = { 23, 30 };
// Icons fill these from the first to the last, so the order here is the order on the panel, and
// the count is the most that can be shown.
constexpr int BUFF_SLOTS[] = { 12, 13, 14, 15, 16, 17, 18, 19, 36, 37, 38, 39, 40, 41 };
constexpr float DYING_PERCENT = 50;

// A whole of 0 or less would make the division meaningless, so the caller chooses the result for
// it. Otherwise the result stays within 0 and 100: 300 of 1200 give 25, and 1300 of 1200 give 100.
float getPercent(int part, int whole, float withoutWhole)
{
    return whole > 0 ? std::clamp(static_cast<float>(part) * 100 / static_cast<float>(whole), 0.f, 100.f)
                     : withoutWhole;
}

}

// Members are initialised in the order of their declaration. The limit takes both bars and the
// first mark, and the chain takes its group, so those have to stay declared ahead of them.
RemotePartyView::RemotePartyView(const AssetToken& token, LayoutLoaderNode& root, bool hasTransformableUnit)
    : token(token)
    , root(root)
    , name(root.child<Label>(NAME))
    , hpBar(root.child<ProgressBarNode>(HP_BAR))
    , limitBar(root.child<ProgressBarNode>(LIMIT_BAR))
    , limitMarks{ root.child(LIMIT_EDGE), root.child(LIMIT_MARK), root.child(LIMIT_GAUGE_MARK) }
    , limit(hpBar, limitBar, limitMarks[0])
    , hpLabel(root.child<Label>(HP_LABEL))
    , dyingLight(root.child(DYING_LIGHT))
    , shadow(root.child(SHADOW))
    , chainGroup(root.child(CHAIN_GROUP))
    , chain(chainGroup, CHAIN_STYLES)
    , soulGauge(SoulGaugeNode::replace(root.child<ProgressBarNode>(SOUL_BAR), token, root.child(SOUL_GLOW), nullptr))
{
    root.hideChildren({ DYING_LIGHT, SHADOW, CHAIN_GUARD, LIMIT_EDGE, LIMIT_MARK, LIMIT_GAUGE_MARK });
    root.setChildrenVisible({ SOUL_BAR, SOUL_FRAME }, hasTransformableUnit);
    // The soul gauge needs room of its own, so the chain moves to the place that the layout marks
    // for this case.
    if (hasTransformableUnit)
        chainGroup->setPosition(root.child(CHAIN_GROUP_BESIDE_GAUGE)->getPosition());
    chain.adjustLabels(0.72f, 0, 2);
    hpLabel->setScale(0.84f);
    hpBar->setValue(100);
    limitBar->setDirectionIsLeft();
    // The bars are advanced by update() below. Left scheduled, they would be advanced by the
    // engine as well.
    for (Node* bar : std::initializer_list<Node*>{ hpBar, limitBar, soulGauge })
        bar->unscheduleUpdate();
    dyingBlink.start(dyingLight, createPulse());

    for (int tag : BUFF_SLOTS) {
        const auto icon = BikeBuffNode::create(token);
        UIUtil::fitAddChild(root.child(tag), icon);
        buffIcons.push_back(icon);
    }
    // Starts with all icons reset and the chain's lock hidden.
    showBuffs({});
}

void RemotePartyView::startWithHp(int hp)
{
    // Remembering the value as shown keeps the next showHp from rolling the number towards it.
    shownHp = hp;
    hpLabel.set(hp);
}

void RemotePartyView::update(float seconds)
{
    for (Node* bar : std::initializer_list<Node*>{ hpBar, limitBar, soulGauge })
        bar->update(seconds);
    streaks.step(seconds);
    if (const std::optional<int> number = roll.step(seconds))
        hpLabel.set(*number);
    // The blink stands still while its light is hidden.
    if (dyingLight->isVisible())
        dyingBlink.step(seconds);
    chain.update(seconds);
    chainEffect.step(seconds);
}

void RemotePartyView::show(const PhotonRemotePlayer& player)
{
    name->setString(player.name);
    showLeader(player.units.front());
    showHp(player);
    showChain(player);
    // The flag is stored before the right-hand side reads it, so the effect plays when a fever
    // begins, but not while it lasts or when it ends.
    if (std::exchange(isFever, player.isFever) != player.isFever && isFever)
        playOnLeader(Resources::getPath(Resources::QAV::MultiFever));
    if (player.hasTransformableUnit)
        updateSoulGauge(player.soulGaugeRatio);
    if (player.buffs != shownBuffs)
        showBuffs(player.buffs);
}

void RemotePartyView::playOnLeader(const std::string& file, float scale)
{
    if (QAVNode* effect = playByItself(*root.child(EFFECT_HOLDER), token, file, {}, 0))
        effect->setScale(scale);
}

void RemotePartyView::showLeader(const std::shared_ptr<BikeUnit>& unit)
{
    // A record without a leader keeps the picture of the last one.
    if (!unit || unit == leader)
        return;
    leader = unit;
    fitPictureIn(root.child(LEADER), token, unit->getUnit()->getUnitMaster()->getFrameImagePath());
}

void RemotePartyView::showHp(const PhotonRemotePlayer& player)
{
    const float percent = getPercent(player.hp, player.maxHp, 100);
    // The share of the HP that is cut off: a limit of 800 on a maximum of 1000 gives 20. A record
    // without a maximum counts as uncut, and its HP bar as full.
    const float limitPercent = getPercent(player.maxHp - player.limitedMaxHp, player.maxHp, 0);
    if (limitPercent != limitBar->getValue())
        limitBar->setValue(limitPercent, BikeBattleAnimation::DAMAGE_EFFECT_GAUGE_INTERVAL_DURATION);
    // The last mark sits at the soul gauge, so it also needs that gauge to be visible.
    for (Node* mark : limitMarks)
        mark->setVisible(limitPercent > 0 && (mark != limitMarks.back() || soulGauge->isVisible()));

    // Read before the bar moves, since the streaks run from the old value to the new one.
    const float oldPercent = hpBar->getValue();
    const bool hasMoved = percent != oldPercent && limit.moveHpBar(percent, limitPercent);
    // Streaks are for losses: healing moves the bar without them.
    if (hasMoved && player.hp < shownHp && !hpBar->getForceForegroundProgress())
        streaks.play(token, *hpBar, oldPercent, percent);
    limit.follow();

    // Rolls from the number shown so far to the new one, and stores the new one as shown in the
    // same step.
    if (player.hp != shownHp)
        roll.start(std::exchange(shownHp, player.hp), player.hp);
}

void RemotePartyView::showDanger(const PhotonRemotePlayer& player)
{
    const float percent = getPercent(player.hp, player.maxHp, 100);
    // Exactly 50 percent doesn't blink yet, and 0 shows the shadow instead of the light. Without a
    // maximum the percentage counts as 100, so neither appears.
    shadow->setVisible(percent == 0);
    dyingLight->setVisible(percent > 0 && percent < DYING_PERCENT);
}

void RemotePartyView::showChain(const PhotonRemotePlayer& player)
{
    // Has to be taken before the chain shows the new count. A negative old count doesn't count as
    // a rise, so no effect plays from there.
    const bool hasRisen = chain.getChain() >= 0 && player.chainCount > chain.getChain();
    chain.show(player.maxChainLimitType, player.chainCount);
    if (!hasRisen || UserSettings::isBattleLightweightMode())
        return;

    const bool isEnhanced = std::ranges::count(player.buffs, static_cast<int>(SkillComponentType::BUFF_CHAIN_UP_VALUE),
        &RemotePlayerBuffInfo::skillComponentType);
    const auto wave = createEffect(token, isEnhanced ? Resources::QAV::MultiChainEnhanced : Resources::QAV::MultiChain);
    // The label's position is relative to its group, but the effect is added to the root, so the
    // two positions are summed.
    const Point position = chainGroup->getPosition() + chain.getLabel(MaxChainLimitType::NORMAL)->getPosition();
    playLabel(chainEffect.play(root, wave, position, chainGroup->getLocalZOrder()), "effect", "start");
}

void RemotePartyView::updateSoulGauge(float ratio)
{
    // Rounding down keeps the gauge from looking full too early: 0.999 gives 99, and the effect
    // for a full gauge waits for 100.
    const float percent = std::floor(ratio * 100);
    const float oldPercent = soulGauge->getValue();
    if (percent == oldPercent)
        return;
    soulGauge->setValue(percent, 0);
    if (percent > oldPercent)
        soulGauge->playEffect(false);
    if (percent == 100)
        soulGauge->playGaugeMaxEffect();
}

void RemotePartyView::showBuffs(const std::vector<RemotePlayerBuffInfo>& buffs)
{
    shownBuffs = buffs;
    auto icon = buffIcons.begin();
    for (const RemotePlayerBuffInfo& buff : buffs) {
        // A buff without a look takes no slot, and those beyond the last icon are dropped.
        if (const auto look = BuffLook::ofRemoteBuff(buff); look && icon != buffIcons.end())
            (*icon++)->show(*look);
    }
    // The icons left over may still show earlier buffs.
    std::for_each(icon, buffIcons.end(), std::mem_fn(&BikeBuffNode::reset));

    // Looks through the whole list, so the lock appears even if its buff got no icon.
    const bool isLocked =
        std::ranges::count(buffs, static_cast<int>(EnemySkillType::CHAIN_LOCK), &RemotePlayerBuffInfo::enemySkillType);
    for (int tag : CHAIN_LOCK)
        childOf(chainGroup, tag)->setVisible(isLocked);
}

}
