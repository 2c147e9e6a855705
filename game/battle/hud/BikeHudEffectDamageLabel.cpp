/*
 * Shows the outcome of one hit as digits or as a miss, block or dodge, with whatever belongs
 * beside it. `playDamageLabel` works out a delay and builds the parts; `updateLabel` then drives
 * the timers and movies. Once the digits have been read, the fade waits for `autoFade` or a
 * requested end, and the last event of the first part to be over calls `finish`, which allows
 * removal. The label needs its parent and position before it plays, because some effects are hung
 * on the parent at that place.
 */
#include "game/battle/hud/BikeHudEffectDamageLabel.h"

#include "engine/actions/Actions.h"
#include "engine/text/Label.h"
#include "game/assets/BikeAssetFeature.h"
#include "game/assets/assetPath.h"
#include "game/battle/hud/effects/playByItself.h"
#include "game/battle/hud/labels/Hitter.h"
#include "game/battle/hud/labels/NamePlates.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/elements/ElementUtil.h"
#include "game/platform/sound/SoundCore.h"
#include "game/ui/animation/movies.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

using Effect = Resources::QAV;
using Sound = Resources::Sound;

constexpr float DIGIT_INTERVAL = 0.07f;
constexpr float READING_SECONDS = 0.4f;
constexpr float FADING_SECONDS = 0.4f;
constexpr Point ABOVE{ 0, 20 };
// Stands in for the length of `text` when a name plate is placed beside a miss, as `text` still
// holds the damage number then.
constexpr int MISS_LETTERS = 4;
constexpr int BEHIND = -1;

}

void BikeHudEffectDamageLabel::getRequiredAssets(AssetNames& names)
{
    addAssets(names, Resources::Image::WeakPoint, Effect::DamageLabel);
}

void BikeHudEffectDamageLabel::getRequiredContentAssets(AssetNames& names, const BikeAssetFeature& features)
{
    addAssets(names, Effect::Critical, Effect::DodgeLabel, Sound::SkillCritical, Sound::SkillMiss);
    if (features.getFeatureAvailable(BikeAssetFeature::LONG_DISTANCE))
        addAssets(names, Resources::Font::NumDistance02);
    if (features.getFeatureAvailable(BikeAssetFeature::BLOCK_ATTACK))
        addAssets(names, Effect::Block, Sound::SkillBlock);
    if (features.getFeatureAvailable(BikeAssetFeature::MULTIPLAYER))
        addAssets(names, Effect::MultiSkillThumbnailEffect, Effect::MultiSkillDamageLabelEffect);
    if (features.getFeatureAvailable(BikeAssetFeature::BARRAGE))
        addAssets(names, Effect::BarrageTotal);
}

Ref<BikeHudEffectDamageLabel> BikeHudEffectDamageLabel::create(const AssetToken& token)
{
    auto label = make<BikeHudEffectDamageLabel>();
    label->token = token;
    return label;
}

// Keeps a copy of the arguments, because timers and events read `hit` long after this call. A miss
// goes before a block, and a block before a dodge. A block returns early, so it gets neither a
// barrage total nor a name plate.
void BikeHudEffectDamageLabel::playDamageLabel(const DamageLabelArgs& args, NamePlates& plates)
{
    hit = args;
    text = std::to_string(std::max(hit.damage, 0)) + (hit.type == DamageType::WEAK_POINT ? "!" : "");
    // The label starts late enough for its reading and fading to fit the end of the lead time. For
    // 1234 on a weak point, "1234!" has 5 characters: 5 * 0.07 + 0.4 + 0.4 = 1.15 seconds, so a
    // lead time of 1.5 leaves a delay of 0.35. A shorter lead time gives 0.
    const float showingSeconds = DIGIT_INTERVAL * static_cast<float>(text.size()) + READING_SECONDS + FADING_SECONDS;
    delay = hit.isInstant ? 0 : std::max(hit.leadTime - showingSeconds, 0.f);

    if (hit.isMiss)
        showMissLabel();
    else if (hit.isBlock)
        return showBlockLabel();
    else if (hit.isDodge)
        showDodgeLabel();
    else
        showDigits();

    if (hit.isBarrageTotal)
        showBarrageTotal();
    if (BikeState::getInstance()->isMultiplayQuest() && !hit.isInstant)
        showNamePlate(plates);
}

void BikeHudEffectDamageLabel::updateLabel(float seconds)
{
    // Timers go first, so a movie that one of them starts is already stepped in the same frame.
    updater.update(seconds);
    parts.step(seconds);
    // Digits that have been read stay up until one of these two conditions holds.
    if (isFadePending && (hit.autoFade || isEndRequested))
        startFadeOut();
}

void BikeHudEffectDamageLabel::showDigits()
{
    // The digits share a row so that they shrink about the label's centre, and their gaps with
    // them.
    const auto row = Node::create();
    row->setScale(getScaleOfDigits());
    addChild(row);
    for (size_t index = 0; index < text.size(); ++index)
        showEachDigit(*row, index);

    if (hit.rate < 100)
        showReductionLabel();
    if (hit.isCritical)
        showCriticalLabel();
    if (hit.isInstant)
        playByItself(*getParent(), token, hit.hitEffectFile, getPosition(), BEHIND);
}

void BikeHudEffectDamageLabel::showEachDigit(Node& row, size_t index)
{
    QAVNode* digit = addPart(row, Effect::DamageLabel, "fadeEnd");
    // A number with a digit missing is not shown to its end; the whole label is over at once.
    if (!digit)
        return finish();

    // Centres the row on 0. Four digits at a spacing of 40 stand at -60, -20, 20 and 60.
    digit->setPositionX((static_cast<float>(index) - static_cast<float>(text.size() - 1) / 2) * getSpacing());
    // Each digit halts when it has appeared and is kept for the fade. The last to arrive starts
    // the reading pause, which an instant hit skips.
    digit->getAnimation().AddEventHandler("showEnd", [this](QAV::Movie& sender) {
        sender.Stop();
        shownDigits.push_back(&sender);
        if (shownDigits.size() == text.size())
            after(hit.isInstant ? 0 : READING_SECONDS, [this] { isFadePending = true; });
    });
    // Digits appear one after another: with a delay of 0.35, the third starts at 0.49 seconds.
    // Those of an instant hit come together.
    after(hit.isInstant ? 0 : delay + DIGIT_INTERVAL * static_cast<float>(index), [this, digit, index] {
        const std::string character = text[index] == '!' ? "num_ex" : std::string("num_") + text[index];
        playLabel(digit, "Digit", getDigitStyle("show"));
        stopAtLabel(digit, "Num", character);
        // A weak point has a second, coloured layer of numerals, which must show the same
        // character.
        if (hit.type == DamageType::WEAK_POINT)
            stopAtLabel(digit, "NumColored", character);
    });
}

// Shows how much the rate takes off: a rate of 70 reads "D-30%". It is no part with a last event,
// so it needs its own fade action.
void BikeHudEffectDamageLabel::showReductionLabel()
{
    const auto label = Label::create();
    label->setBitmapFont(assetPath(token, Resources::Font::NumDistance02));
    label->setString(fmt::format("D-{}%", 100 - hit.rate));
    label->setPositionY(hit.type == DamageType::WEAK_POINT ? 55 : 50);
    label->setScale(getScaleOfDigits());
    label->setVisible(false);
    addChild(label);
    updater.registerAction(label, actions::sequence({ actions::delay(DIGIT_INTERVAL), actions::show() }));
    fadeActions.push_back([this, label] { updater.registerAction(label, actions::fadeOut(DIGIT_INTERVAL)); });
}

void BikeHudEffectDamageLabel::showCriticalLabel()
{
    if (!hit.isInstant)
        playSound(Sound::SkillCritical);
    QAVNode* burst = addPart(*this, Effect::Critical, "end", BEHIND);
    // The digits carry the label, so a missing burst does not end it.
    if (!burst)
        return;

    if (hit.isInstant) {
        stopAtLabel(burst, "labelWrapper", "barrage");
        stopAtLabel(burst, "effectWrapper", "barrage");
        burst->setPositionY(-5);
    } else {
        burst->setPositionY(BikeState::getInstance()->isMultiplayQuest() ? -30 : -60);
    }
    // The burst in the element's colour waits for the same delay as the first digit.
    after(delay, [this, burst] { stopAtLabel(burst, "effect", ElementUtil::getStringFromElement(hit.element)); });
    fadeActions.push_back([burst] { playLabel(burst, "label", "hide"); });
}

void BikeHudEffectDamageLabel::showMissLabel()
{
    playSound(Sound::SkillMiss);
    // The miss is a label of the digit movie, so a single part shows the whole word and no number
    // is drawn.
    if (QAVNode* miss = addPart(*this, Effect::DamageLabel, "missEnd"))
        after(delay, [miss] { playLabel(miss, "Digit", "miss"); });
    else
        finish();
}

void BikeHudEffectDamageLabel::showBlockLabel()
{
    playSound(Sound::SkillBlock);
    QAVNode* block = addPart(*this, Effect::Block, "end");
    // Without its movie nothing would ever report an end, so the label must finish here.
    if (!block)
        return finish();
    block->setScale(2);
    // Any unit but the leader steps in front of the leader to block.
    if (hit.unit && !hit.unit->isLeader())
        block->setPositionX(100);
}

void BikeHudEffectDamageLabel::showDodgeLabel()
{
    playSound(Sound::SkillMiss);
    // The movie is added only when its time comes, unlike the miss, which is added at once and
    // waits for its label.
    after(delay, [this] {
        if (!addPart(*this, Effect::DodgeLabel, "end"))
            finish();
    });
}

// The total hangs on the parent and is not kept among `parts`, so its end does not end this label.
// The two callbacks hold a reference to it until they have run.
void BikeHudEffectDamageLabel::showBarrageTotal()
{
    const Ref<QAVNode> total = playByItself(
        *getParent(), token, Resources::getPath(Effect::BarrageTotal), getPosition() + ABOVE, getLocalZOrder());
    after(DIGIT_INTERVAL, [total] { playLabel(total, "barrageTotal", "show"); });
    fadeActions.push_back([total] { playLabel(total, "barrageTotal", "hide"); });
}

void BikeHudEffectDamageLabel::showNamePlate(NamePlates& plates)
{
    const std::optional<Hitter> hitter = Hitter::find(hit);
    if (!hitter)
        return;

    const Ref<BikeMultiDamageLabel> plate = plates.take(hitter->playerIndex, getLocalZOrder());
    plate->setPosition(getPosition() + ABOVE);
    // The fade action holds the plate and hides it; as `finish` also runs the fade actions, this
    // happens after a miss too.
    fadeActions.push_back([plate] { plate->setVisible(false); });

    // The face takes the place before the first letter.
    const auto letters = static_cast<float>(hit.isMiss ? MISS_LETTERS : text.size());
    // One place left of the first letter. Four letters at a spacing of 40 give -(4 + 1) / 2 * 40 =
    // -100, while the first digit stands at -60.
    const float x = -(letters + 1) / 2 * getSpacing();
    // A hit without a skill name counts as a normal attack and gets no glow.
    if (hit.skillName.empty())
        return plate->setUpNormalAttack(hitter->name, hitter->unit, x, hit.hidesFace);

    if (hitter->af)
        plate->setUpAfSkill(hit.skillName, hitter->af, x);
    else
        plate->setUpUnitSkill(hit.skillName, hitter->unit, x);
    if (hit.isMiss || UserSettings::isBattleLightweightMode())
        return;
    const std::string glow = Resources::getPath(Effect::MultiSkillDamageLabelEffect);
    if (QAVNode* effect = playByItself(*getParent(), token, glow, getPosition() + Point(x - 12, 10), BEHIND))
        effect->setScale(getScaleOfDigits());
}

// Whichever part is over first ends the label. Null when its file is missing.
QAVNode* BikeHudEffectDamageLabel::addPart(Node& parent, Effect file, const std::string& lastEvent, int z)
{
    QAVNode* part = parts.keep(parent, createEffect(token, file), z);
    // Several parts may report their end; `finish` can be called again without harm, as the fade
    // lists are empty by then.
    if (part)
        part->getAnimation().AddEventHandler(lastEvent, [this] { finish(); });
    return part;
}

// The time passes only while `updateLabel` is called.
void BikeHudEffectDamageLabel::after(float seconds, std::function<void()> call)
{
    updater.registerAction(this, actions::after(seconds, std::move(call)));
}

void BikeHudEffectDamageLabel::playSound(Sound sound) const
{
    SoundCore::getInstance()->playEffect(assetPath(token, sound), SoundCore::BATTLE_ACTION);
}

// Reached from `updateLabel` and again from `finish`. Both lists are emptied as they are taken, so
// the second call fades nothing twice.
void BikeHudEffectDamageLabel::startFadeOut()
{
    isFadePending = false;
    const std::string style = getDigitStyle("fade");
    for (QAV::Movie* digit : std::exchange(shownDigits, {}))
        digit->GotoAndPlay(style);
    for (const auto& fade : std::exchange(fadeActions, {}))
        fade();
}

// A miss has no fade of its own, yet what stands beside it must go too.
void BikeHudEffectDamageLabel::finish()
{
    startFadeOut();
    // Raises a flag instead of removing the node, since the call often comes from within a part's
    // own event.
    allowsRemoval = true;
}

// The digits and the name plate both use this, so they stay in line. A miss keeps the narrow
// spacing even for a skill.
float BikeHudEffectDamageLabel::getSpacing() const
{
    return hasSkillLook() && !hit.isMiss ? 60 : 40;
}

// Weaker hits are drawn smaller: a rate of 50 gives 1 - 50 / 500 = 0.9, and 0 gives 0.8. Rates
// above 100 do not enlarge the digits.
float BikeHudEffectDamageLabel::getScaleOfDigits() const
{
    return 1 - static_cast<float>(100 - std::min(hit.rate, 100)) / 500;
}

// Builds the name of a label in the digit movie, so each piece must match the movie's spelling.
// The prefixes must stay in the order of `DamageType`. "show" with the second prefix and a skill
// look, but no shield, gives "WeakPointshowSkill".
std::string BikeHudEffectDamageLabel::getDigitStyle(std::string_view move) const
{
    constexpr std::string_view PREFIXES[] = { "", "WeakPoint", "Spoiled" };
    return fmt::format("{}{}{}{}", PREFIXES[static_cast<int>(hit.type)], move, hasSkillLook() ? "Skill" : "",
        hit.isShield ? "Shield" : "");
}

}
