/*
 * Watches the chain in BikeState and answers its rises with a voice and a wave animation. The
 * constructor makes the waves once and hides them; update steps the visible ones and compares the
 * chain with the last one seen, and a rise leads to cheer. That picks a wave, starts it anew and,
 * in a solo quest, fills in what getAttackBonus works out. A wave hides itself at its "end" event,
 * which also ends its stepping.
 */
#include "game/battle/hud/effects/ChainCheer.h"

#include "game/base/saturatingInt.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/effects/digitLabels.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/formulas/BikeDamageCalculator.h"
#include "game/battle/rules/party/BikeLeaderSkillComponent.h"
#include "game/master/raids/RaidAttributeMaster.h"
#include "game/platform/sound/voices/BattleVoiceEngine.h"
#include "game/ui/animation/movies.h"
#include "game/userdata/raids/RaidAttribute.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

using Effect = Resources::QAV;

Ref<QAVNode> addHidden(const AssetToken& token, Effect file, Node& layer)
{
    const auto wave = createEffect(token, file);
    if (!wave)
        return nullptr;
    wave->setPosition({ 0, visibleSize().height });
    wave->scaleForHeight(visibleSize().height);
    wave->setVisible(false);
    // The handler belongs to the wave itself, so it holds a plain pointer: a counted one would
    // make the wave keep itself alive.
    wave->getAnimation().AddEventHandler("end", [node = wave.get()] { node->setVisible(false); });
    return layer.add(wave);
}

float getPercentPerChain(const BikeState& state)
{
    // In a raid the first CHAIN_RATE attribute replaces the usual ratio; it is not added to it.
    if (state.isRaidQuest()) {
        for (const auto& attribute : state.getQuest()->getRaidAttributeList()) {
            const auto master = RaidAttributeMaster::get(attribute->getRaidAttributeMasterId());
            if (master && master->getAttributeType() == RaidAttributeMaster::CHAIN_RATE)
                return master->getValue();
        }
    }
    return BikeDamageCalculator::CHAIN_ATTACK_RATIO * 100;
}

void showAttackBonus(QAVNode* wave, int percent)
{
    // Three digits are all the movie has. 47 gives "digit2" with 7 in the ones and 4 in the tens;
    // 1200 is shown as 999.
    percent = std::min(percent, 999);
    playLabel(wave, "atk", "start");
    stopAtLabel(wave, "countAtk", percent < 10 ? "digit1" : percent < 100 ? "digit2" : "digit3");
    stopAtLabel(wave, "atkCount_1", getDigitLabel(percent));
    stopAtLabel(wave, "atkCount_2", getDigitLabel(percent, 10));
    stopAtLabel(wave, "atkCount_3", getDigitLabel(percent, 100));
}

}

// Starting from the present chain keeps the first update from cheering for a chain that was
// already there. The waves are chosen by isMulti, so it must stay declared before them.
ChainCheer::ChainCheer(const AssetToken& token, Node& layer)
    : token(token)
    , isMulti(BikeState::getInstance()->isMultiplayQuest())
    , lastChain(BikeState::getInstance()->getChain())
    , plain(addHidden(token, isMulti ? Effect::MultiChain : Effect::Chain2, layer))
    , enhanced(addHidden(token, isMulti ? Effect::MultiChainEnhanced : Effect::ChainEnhanced, layer))
{
}

void ChainCheer::update(const BikeHudLayer& hud, float seconds)
{
    for (QAVNode* wave : { plain.get(), enhanced.get() }) {
        if (wave && wave->isVisible())
            wave->update(seconds);
    }
    // The new chain is stored whether it rose or fell. After a drop from 5 to 0 the next rise to 1
    // cheers again, and a jump from 3 to 6 between two updates cheers once.
    if (const int chain = BikeState::getInstance()->getChain(); chain > std::exchange(lastChain, chain))
        cheer(hud);
}

void ChainCheer::cheer(const BikeHudLayer& hud)
{
    const BikeState& state = *BikeState::getInstance();
    // The voice comes before the checks below, so it is heard in lightweight mode too.
    if (!state.isClear())
        BattleVoiceEngine::getInstance()->play(token, BattleVoiceEngine::CHAIN_UP);

    const bool isEnhanced = std::ranges::any_of(
        state.getBuffs(), [](auto& buff) { return buff->is(SkillComponentType::BUFF_CHAIN_UP_VALUE); });
    QAVNode* wave = isEnhanced ? enhanced : plain;
    if (!wave || UserSettings::isBattleLightweightMode())
        return;

    wave->setVisible(true);
    // The wave may still be running from the last rise, so it is rewound before its parts are
    // started.
    wave->getAnimation().Reset();
    playLabel(wave, "effect", "start");
    if (isMulti)
        wave->setPosition(hud.getMultiplayChainPoint());
    else if (const std::optional<int> bonus = getAttackBonus())
        showAttackBonus(wave, *bonus);
}

std::optional<int> ChainCheer::getAttackBonus()
{
    const BikeState& state = *BikeState::getInstance();
    for (const auto& component : state.getLeaderSkillComponentList()) {
        // One triggered NO_CHAIN skill is enough to leave no bonus at all, which differs from a
        // bonus of 0.
        if (component->getMaster()->getTriggerType() == LeaderSkillTriggerType::NO_CHAIN
            && component->isTriggered(state.getStanding()))
            return std::nullopt;
    }

    // Buffs lengthen the chain before the percentage is applied, and several add up. A chain of 20
    // with a buff of 5 counts as 25, which at 2 per cent each makes 50.
    int chain = state.getChain();
    for (const auto& buff : state.getBuffs()) {
        if (buff->is(SkillComponentType::BUFF_CHAIN_UP_ATTACK_AND_BIKE_SPEED))
            chain = saturatingInt(static_cast<float>(chain) + buff->getValue());
    }
    return saturatingInt(getPercentPerChain(state) * static_cast<float>(chain));
}

}
