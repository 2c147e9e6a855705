/*
 * Shows one line from its entrance to its end. Setting it up builds the background and the label,
 * then starts either the fade of a narration or the typing, and the voice with it. From then on
 * update reveals letters and watches for the automatic end, while completeText opens the way for a
 * tap. The ending field decides what may end the line, and finish, the one place that calls back,
 * sets it to OVER. The owner starts the entrance and exit animations.
 */
#include "game/screens/story/balloon/NovelBalloon.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/ColorLayer.h"
#include "game/assets/assetPath.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/SoundCore.h"
#include "game/screens/story/NovelSheet.h"
#include "game/screens/story/controls/isAutoSpeak.h"
#include "game/screens/story/script/NovelFiles.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/widgets/LabelColor.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;
using novel::Balloon;
using novel::Target;

namespace {

constexpr int ARROW = 10;
constexpr int LABEL_Z = 10;
constexpr float OFF_CENTER = 15;
constexpr float TEXT_SINK = 4;

constexpr float SMALL_X = 432;
constexpr float SMALL_OPENING_SECONDS = 0.5f;

constexpr float TYPING_SECONDS_PER_LETTER = 0.012f;
constexpr float LETTER_FADE_SECONDS = 0.05f;
constexpr float SETTLING_SECONDS = 0.08f;
constexpr float NARRATION_FADE_SECONDS = 0.25f;
constexpr float READING_SECONDS_PER_LETTER = 0.1f;
constexpr float SHORTEST_READING_SECONDS = 1;

constexpr Color SHADED{ 200, 200, 200 };

}

Ref<NovelBalloon> NovelBalloon::create(
    const AssetToken& token, NovelActionPtr action, Options options, std::function<void()> onCompleted)
{
    return engine::create<NovelBalloon>(token, std::move(action), options, std::move(onCompleted));
}

bool NovelBalloon::init(const AssetToken& files, NovelActionPtr line, Options given, std::function<void()> callback)
{
    token = files;
    action = std::move(line);
    options = given;
    onCompleted = std::move(callback);
    // Needs the action and the options, and the two steps below need the style: the label is
    // placed by the size of the background.
    style = BalloonStyle::of(getKind(), action->getTarget(), options.index);
    setCascadeOpacityEnabled(true);
    setCascadeColorEnabled(true);

    addBackground();
    addLabel();
    if (isNarration())
        startNarration();
    else
        startTyping();
    scheduleUpdate();
    return true;
}

// The look

void NovelBalloon::addBackground()
{
    if (style.frame)
        background = NovelSheet::createSprite(style.frame);
    else
        background = ColorLayer::create(withAlpha(Color::BLACK, getKind() == Balloon::LIGHT_OVERLAY ? 127 : 255));
    const Size size = background->getContentSize();
    // The small balloon is anchored at half its height and raised by as much, so it lies where it
    // would otherwise but unfolds from its middle.
    background->setAnchorPoint({ 0, isSmall() ? 0.5f : 0 });
    if (isSmall())
        background->setPosition({ ScreenResolution::getOffsetXForSuperWideScreen(), size.height / 2 });
    addChild(background);
    if (isNarration())
        return setContentSize(visibleSize());

    if (options.isSepia)
        novel::tintSepia(*background);
    if (!style.frame)
        return;
    const float x = visibleSize().width / 2 + (action->getTarget() == Target::LEFT ? -OFF_CENTER : OFF_CENTER);
    setPosition({ isSmall() ? SMALL_X : x, visibleSize().height - style.belowTop - size.height });
    setAnchorPoint({ 0.5f, 0 });
    setContentSize(size);
}

void NovelBalloon::addLabel()
{
    const LabelColor text(action->getValue());
    label = novel::createLabel(token, text.getRawString());
    label->setScale(style.textScale);
    if (isNarration()) {
        label->setHorizontalAlignment(HorizontalAlignment::Center);
        label->setPosition(visibleSize().center());
    } else {
        // The style measures from the top and nodes from the bottom. In a picture 200 high, a text
        // origin of 47 gives 200 - 47 - 4 = 149.
        const float top = background->getContentSize().height - style.textOrigin.y - TEXT_SINK;
        label->setAnchorPoint({ 0, 1 });
        label->setPosition({ background->getPositionX() + style.textOrigin.x, top });
        setLabelColor();
    }
    text.applyColor(label);
    addChild(label, LABEL_Z);
}

void NovelBalloon::setLabelColor()
{
    label->setColor(getKind() == Balloon::BLACK || isSmall() ? Color::WHITE : Color::BLACK);
}

// The text

void NovelBalloon::startNarration()
{
    Node& fading = options.fadesWhole ? static_cast<Node&>(*this) : *label;
    fading.setOpacity(0);
    fading.runAction(sequence({ fadeIn(NARRATION_FADE_SECONDS), after(0.5f, [this] { completeText(); }) }));
    playVoice();
}

void NovelBalloon::startTyping()
{
    const float opening = isSmall() ? SMALL_OPENING_SECONDS : 0;
    // Leaves the last letter time to fade in. With 20 letters it starts at 0.24 seconds and is
    // there at 0.29, before the text is completed at 0.32.
    const float typing = label->getLetterCount() * TYPING_SECONDS_PER_LETTER + SETTLING_SECONDS;
    // Starts below zero, so that no letter appears while a small balloon still unfolds.
    elapsed = -opening;
    label->setOpacity(0);
    runAction(sequence({ after(opening, [this] { playVoice(); }), after(typing, [this] { completeText(); }) }));
}

void NovelBalloon::update(float seconds)
{
    elapsed += seconds;
    const bool isTyping = !isNarration() && !textCompleted;
    // A loop, because a frame can last longer than a letter: after a first frame of 0.05 seconds,
    // four letters are due, the fourth at 0.048.
    while (isTyping && shownCount < label->getLetterCount() && elapsed >= (shownCount + 1) * TYPING_SECONDS_PER_LETTER)
        incrementText();
    autoSpeakNext();
}

void NovelBalloon::incrementText()
{
    // Counts on even when there is no node for the letter, or the loop in update would never end.
    if (Node* letter = label->getLetter(shownCount++))
        letter->runAction(fadeIn(LETTER_FADE_SECONDS));
}

void NovelBalloon::completeText()
{
    textCompleted = true;
    // Stops letters that are still fading, which would otherwise go on changing their opacity
    // after it is set here.
    label->forEachInSubtree(&Node::stopAllActions);
    label->setOpacity(255);
    showArrow();
}

// The voice, and the line's end

void NovelBalloon::playVoice()
{
    // The line's other sound is played only when full voice is off or has nothing to play.
    const bool isVoiced = UserSettings::isStoryFullVoiceEnabled() && playFullVoice();
    if (!isVoiced)
        novel::playSound(token, action->getValue2());
    // Otherwise the ending stays BY_TAP, and update never ends the line.
    if (options.autoAdvance || isAutoSpeak(options.forceAutoSpeak))
        ending = isVoiced ? Ending::AFTER_VOICE : Ending::AFTER_READING;
}

// False when there is none, or it can't be played.
bool NovelBalloon::playFullVoice()
{
    SoundCore& sound = *SoundCore::getInstance();
    // Cleared first, so that the check below can't take the last line's voice for this one's.
    sound.removeSoundContainer(SoundCore::STORY_VOICE);
    if (!action->getFullVoice().empty())
        sound.playEffect(assetPath(token, action->getFullVoice()), SoundCore::STORY_VOICE);
    return !sound.isEmpty(SoundCore::STORY_VOICE);
}

// The voice is watched rather than waited for, so no callback can outlive the line or be replaced by another story's.
void NovelBalloon::autoSpeakNext()
{
    const float opening = isSmall() && UserSettings::isStoryFullVoiceEnabled() ? SMALL_OPENING_SECONDS : 0;
    // A line of 30 letters is due at 30 * 0.1 + 1 = 4 seconds. BY_TAP and OVER are never due.
    const float readingSeconds =
        opening + label->getLetterCount() * READING_SECONDS_PER_LETTER + SHORTEST_READING_SECONDS;
    const bool isDue = (ending == Ending::AFTER_READING && elapsed >= readingSeconds)
        || (ending == Ending::AFTER_VOICE && SoundCore::getInstance()->isEmpty(SoundCore::STORY_VOICE));
    // A voice shorter than the typing doesn't cut the text off.
    if (!isDue || !textCompleted)
        return;
    // Calls finish directly, since processTap turns away lines that advance by themselves.
    if (options.autoAdvance)
        finish();
    else
        processTap(false);
}

void NovelBalloon::updateAutoSpeak()
{
    if (ending == Ending::OVER || !isAutoSpeak(options.forceAutoSpeak))
        return;
    // This holds for a line without a voice too: with nothing in the voice container, it ends as
    // soon as its text is complete, without the reading time.
    ending = Ending::AFTER_VOICE;
    hideArrow();
}

void NovelBalloon::stopAutoSpeak()
{
    if (ending == Ending::OVER)
        return;
    ending = Ending::BY_TAP;
    // If the text is still being typed, completeText brings the arrow later.
    if (textCompleted)
        showArrow();
}

void NovelBalloon::enableForceAutoSpeak()
{
    // Set before the call, which asks for it and would do nothing if the setting is off.
    options.forceAutoSpeak = true;
    updateAutoSpeak();
}

void NovelBalloon::processTap(bool playSound)
{
    if (options.autoAdvance || !textCompleted || ending == Ending::OVER)
        return;
    // Set before the narration's fade, so that another tap during it can't finish the line twice.
    ending = Ending::OVER;
    hideArrow();
    if (playSound)
        MenuSound::play(MenuSound::SLIDE);
    if (isNarration())
        label->runAction(sequence({ fadeOut(NARRATION_FADE_SECONDS), call([this] { finish(); }) }));
    else
        finish();
}

void NovelBalloon::finish()
{
    // The callback may drop the last reference to this balloon, which has to live until the call
    // returns.
    const Ref<Node> self(this);
    ending = Ending::OVER;
    unscheduleUpdate();
    // Emptied before it runs. A second call would throw, so callers rely on OVER to keep them out.
    std::exchange(onCompleted, nullptr)();
}

// The arrow that asks for a tap

void NovelBalloon::showArrow()
{
    // Also cancels a wait that is still running, so that there is one arrow at most.
    hideArrow();
    if (options.autoAdvance)
        return;
    scheduleOnce("arrow", 1, [this] {
        if (isAutoSpeak(options.forceAutoSpeak))
            return;
        const bool isOnDark = isNarration() || getKind() == Balloon::BLACK;
        const Ref<Sprite> arrow = NovelSheet::createSprite(isOnDark ? "novel_arrow_white.png" : "novel_arrow.png");
        arrow->setPosition(style.arrow);
        arrow->runAction(forever(sequence({ delay(1), fadeOut(0.1f), delay(0.3f), fadeIn(0.1f) })));
        background->addChild(arrow, 0, ARROW);
    });
}

void NovelBalloon::hideArrow()
{
    unschedule("arrow");
    background->removeChildByTag(ARROW);
}

// Coming and going

void NovelBalloon::playBalloonSpecificAnimation()
{
    if (isSmall()) {
        background->setScale(1, 0);
        // 0.2 and 0.3 seconds make up SMALL_OPENING_SECONDS, so the typing starts when the balloon
        // is open. Change them together.
        background->runAction(sequence({ delay(0.2f), scaleTo(0.3f, 1, 1) }));
    } else if (getKind() == Balloon::SHOUT || getKind() == Balloon::BATTLE_SHOUT) {
        const Point jolt(action->getTarget() == Target::LEFT ? 15 : -15, 15);
        // The moves add up to zero: on the left to 15, 15, then to -15, -15, and back to the
        // start, twice.
        auto shake = sequence({ moveBy(0.04f, jolt), moveBy(0.08f, jolt * -2), moveBy(0.04f, jolt) });
        runAction(sequence({ delay(0.1f), repeat(shake, 2) }));
    }
}

void NovelBalloon::playExitAnimation(float distance)
{
    if (isSmall()) {
        label->setVisible(false);
        // Removes itself at the first exit; there is no second one for a small balloon.
        runAction(sequence({ scaleTo(0.1f, 1, 0), removeSelf() }));
        return;
    }
    setColor(SHADED);
    setLabelColor();
    auto rise = parallel({ scaleTo(0.5f, 0.9f), moveBy(0.5f, { 0, distance }) });
    runAction(sequence({ delay(0.05f), easeExponentialOut(rise) }));
}

void NovelBalloon::playSecondExitAnimation(float distance)
{
    auto vanish = parallel({ scaleTo(0.5f, 0.8f), moveBy(0.5f, { 0, distance * 0.8f }), fadeOut(0.5f) });
    runAction(sequence({ delay(0.1f), easeExponentialOut(vanish), removeSelf() }));
}

}
