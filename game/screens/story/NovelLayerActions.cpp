// What each action of a story's script does. One whose file is missing is passed over.
#include "game/screens/story/NovelLayer.h"

#include "engine/actions/Actions.h"
#include "engine/dispatch/Queue.h"
#include "game/base/StringUtil.h"
#include "game/base/callIfSet.h"
#include "game/base/leadingNumber.h"
#include "game/screens/story/controls/NovelButtons.h"
#include "game/screens/story/controls/isAutoSpeak.h"
#include "game/screens/story/overlays/NovelIntroductionLayer.h"
#include "game/screens/story/overlays/NovelQAVLayer.h"
#include "game/screens/story/script/NovelFiles.h"
#include "game/ui/ScreenResolution.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;
using namespace novel;

namespace {

constexpr float FLASH_SECONDS = 0.083f;
constexpr float ITEM_FADE_SECONDS = 0.5f;
constexpr float AUTO_WAIT_SECONDS = 2;

constexpr Point LOCATION_REST{ 0, 32 };
constexpr Point LOCATION_SLIDE{ 50, 0 };
constexpr float LOCATION_SLIDE_SECONDS = 0.5f;

// Text without a leading number gives 0, and so do "inf" and "nan", which strtof would accept.
// "1.5s" gives 1.5.
float toNumber(const std::string& text)
{
    const float number = std::strtof(text.c_str(), nullptr);
    return std::isfinite(number) ? number : 0;
}

// "12,-30". Nothing unless there are just so many.
template <size_t COUNT>
std::optional<std::array<int, COUNT>> toIntegers(const std::string& text)
{
    const std::vector<std::string> parts = StringUtil::split(text, ',');
    if (parts.size() != COUNT)
        return std::nullopt;
    std::array<int, COUNT> numbers;
    std::ranges::transform(parts, numbers.begin(), leadingNumber<int>);
    return numbers;
}

Point toPoint(const std::string& text)
{
    // "40" and "1,2,3" both give the origin, so an offset that is left out or malformed moves
    // nothing.
    const auto [x, y] = toIntegers<2>(text).value_or(std::array{ 0, 0 });
    return { x, y };
}

}

// An action that takes time gets a completion from `batch.beginAction()` and calls it when it is
// done; the others don't hold up the batch. `playNext` holds a completion of its own around the
// whole loop, so a quick action can't end the batch before the rest have started.
void NovelLayer::execute(const NovelActionPtr& step, NovelSandboxView::Moment moment)
{
    using enum Type;
    const NovelAction& action = *step;
    switch (action.getType()) {
    case SET:
    case SET_UNIT: return setCharacter(action, moment);
    case SPEAK: return updateSpeechBalloon(step);
    case MUSIC: return sound.playMusic(token, action);
    case INTRODUCTION: return playIntroduction(action);
    case LOCATION: return showLocation(action);
    // This puts off the end of the batch, not the actions after it in the same batch, which start
    // at once.
    case DELAY: runAction(after(toNumber(action.getValue()), batch.beginAction())); return;
    case QAV: return playAndStopQAV(action);
    case FLASH: return playFlash(action);
    case SHAKE: view->getSandbox()->playShake(); return playSound(token, action.getValue());
    case WAIT: return playWait();
    case CLEAR: return conversation.clear();
    case SHOW_IMAGE: return showItem(action, true);
    case SHOW_IMAGE_INSTANT: return showItem(action, false);
    case HIDE_IMAGE: return hideItem(true);
    case HIDE_IMAGE_INSTANT: return hideItem(false);
    case DETACH: return detach();
    case SOUND: return playSound(token, action.getValue());
    case BGM_VOLUME_UP: return NovelSound::raiseMusic();
    case BGM_VOLUME_DOWN: return NovelSound::lowerMusic();
    case PLAY_QAV:
    case EXIT_LOOP_QAV:
    case STOP_QAV: return changeAnimationSlot(action);
    }
}

void NovelLayer::setCharacter(const NovelAction& action, NovelSandboxView::Moment moment)
{
    if (getLayout() == Layout::ENEMY || !isSide(action.getTarget()))
        return;
    const NovelSide side = action.getTarget() == Target::LEFT ? NovelSide::LEFT : NovelSide::RIGHT;
    // Taking a character away also clears the balloons, but on a side that is already empty they
    // stay. The check must come before the update below, which can change the active node.
    if (action.getValue().empty() && view->getSandbox()->getActiveNode(side))
        conversation.clear();

    if (action.getType() == Type::SET)
        return view->updateSprite(side, action.getValue(), moment);
    // An empty text must be caught here, because `toNumber` would make it 0 and shrink the unit to
    // nothing.
    const float scale = action.getValue3().empty() ? 1 : toNumber(action.getValue3());
    view->updateUnitSprite(side, action.getValue(), moment, toPoint(action.getValue2()), scale);
}

void NovelLayer::updateSpeechBalloon(const NovelActionPtr& action)
{
    const NovelBalloon::Options options{
        .fadesWhole = !followsNarration,
        .index = conversation.getCount(),
        .isSepia = view->getSepiaEnabled(),
        .autoAdvance = isDetached,
        .forceAutoSpeak = forcesAutoSpeak,
    };
    const Ref<NovelBalloon> balloon = NovelBalloon::create(token, action, options, batch.beginAction());
    conversation.push(balloon, getLayout() == Layout::ENEMY);
    // Taps go to whichever action of the batch set this last. It is a plain pointer that keeps
    // nothing alive, and `onBatchEnd` clears it before the next batch.
    tapHandler = add(balloon, BALLOON_Z);
}

void NovelLayer::playIntroduction(const NovelAction& action)
{
    if (isDetached)
        return;
    const Ref<NovelIntroductionLayer> introduction = NovelIntroductionLayer::create(token);
    // The introduction is handed this callback, so it carries a plain pointer to it: a `Ref` could
    // keep the layer alive through its own callback.
    const auto onEnd = [this, layer = introduction.get(), complete = batch.beginAction()] {
        buttons->setEnabled(true);
        removeChild(layer);
        complete();
    };
    buttons->setEnabled(false);
    tapHandler = add(introduction, CONTROLS_Z);
    // When nothing plays, the end is called by hand, or the buttons would stay off and the batch
    // would wait for ever.
    if (!introduction->exec(*view, action, scenarioId, isAutoSpeak(forcesAutoSpeak), onEnd))
        onEnd();
}

void NovelLayer::showLocation(const NovelAction& action)
{
    removeChild(location);
    location = NovelSheet::createSprite("novel_balloon_location.png");
    if (view->getSepiaEnabled())
        tintSepia(*location);

    const Ref<Label> label = createLabel(token, action.getValue());
    // The sprite comes to rest at x 0, so the label is shifted to suit wide screens: an offset of
    // 60 and a margin of 44 give 16, and the label starts at 36.
    const float left =
        ScreenResolution::getOffsetXForSuperWideScreen() - ScreenResolution::getSuperWideScreenMarginLeft();
    label->setScale(0.85f);
    label->setAnchorPoint({ 0, 1 });
    label->setPosition({ left + 20, location->getContentSize().height - 15 });
    location->addChild(label);

    location->setCascadeOpacityEnabled(true);
    location->setAnchorPoint({ 0, 0 });
    location->setPosition(LOCATION_REST - LOCATION_SLIDE);
    location->setOpacity(0);
    // From (-50, 32) it slides to (0, 32), rests, and slides back. With "3" as the second value it
    // is there for 0.5 + 3 + 0.5 = 4 seconds. The batch doesn't wait for it.
    location->runAction(sequence({
        easeExponentialOut(
            parallel({ moveBy(LOCATION_SLIDE_SECONDS, LOCATION_SLIDE), fadeIn(LOCATION_SLIDE_SECONDS) })),
        delay(toNumber(action.getValue2())),
        parallel({ moveBy(LOCATION_SLIDE_SECONDS, LOCATION_SLIDE * -1), fadeOut(LOCATION_SLIDE_SECONDS) }),
        removeSelf(),
    }));
    addChild(location, LOCATION_Z);
}

void NovelLayer::playAndStopQAV(const NovelAction& action)
{
    const Ref<QAVNode> animation = loadAnimation(token, action.getValue());
    if (!animation)
        return;
    // The completion is taken only once the animation is known to exist; taken earlier, a missing
    // file would leave the batch waiting.
    animation->getAnimation().AddEventHandler("end", [node = animation.get(), complete = batch.beginAction()] {
        node->removeFromParent();
        complete();
    });
    animation->setPosition(visibleSize().center());
    addChild(animation, TOP_Z);
    playSound(token, action.getValue2());
}

void NovelLayer::playFlash(const NovelAction& action)
{
    // "255,0,0" flashes red, and a text without exactly three parts flashes white. Parts must be
    // from 0 to 255, as the cast below keeps only the low 8 bits: 256 would become 0.
    const auto [red, green, blue] = toIntegers<3>(action.getValue()).value_or(std::array{ 255, 255, 255 });
    const auto flash = ColorLayer::create({ uint8_t(red), uint8_t(green), uint8_t(blue), 255 });
    flash->runAction(sequence({ fadeOut(FLASH_SECONDS), removeSelf() }));
    addChild(flash, FLASH_Z);
    playSound(token, action.getValue2());
}

void NovelLayer::playWait()
{
    if (isDetached)
        return;
    waitHandler = NovelTouchDummyHandler([this, complete = batch.beginAction()] {
        unschedule("wait");
        // The short delay keeps the next batch from starting inside this call, where another WAIT
        // would overwrite `waitHandler` while its callback still runs.
        runAction(after(0.01f, complete));
    });
    tapHandler = &waitHandler;
    // The reader may switch "Auto" on, or off, meanwhile.
    schedule("wait", AUTO_WAIT_SECONDS, [this] {
        // This is asked at every tick: if "Auto" is switched on after 3 seconds, the wait ends at
        // the tick at 4.
        if (isAutoSpeak(forcesAutoSpeak))
            waitHandler.processTap(false);
    });
}

void NovelLayer::showItem(const NovelAction& action, bool isAnimated)
{
    const Ref<Sprite> picture = loadPicture(token, action.getValue());
    if (!picture)
        return;
    // The old picture goes only after the new one has loaded, so a missing file leaves the old one
    // up.
    hideItem(false);
    item = picture;
    if (view->getSepiaEnabled())
        tintSepia(*item);
    item->setPosition(visibleSize().center() + toPoint(action.getValue2()));
    if (isAnimated) {
        item->setOpacity(0);
        item->runAction(fadeIn(ITEM_FADE_SECONDS));
    }
    addChild(item, TOP_Z);
    playSound(token, action.getValue3());
}

void NovelLayer::hideItem(bool isAnimated)
{
    // The member is emptied first, so a picture shown during the fade takes its place while the
    // old one removes itself.
    const Ref<Node> leaving = std::exchange(item, nullptr);
    if (!leaving || !isAnimated)
        return removeChild(leaving);
    // A fade-in that is still running would fight the fade-out over the opacity.
    leaving->stopAllActions();
    leaving->runAction(sequence({ fadeOut(ITEM_FADE_SECONDS), removeSelf() }));
}

void NovelLayer::changeAnimationSlot(const NovelAction& action)
{
    constexpr Z SLOT_Z[] = { ON_BG_Z, ON_CHARA_Z, TOP_Z };
    // ON_BG gives 0. A target before it wraps round to a huge number, so the one check below drops
    // it too. The slots' targets must follow each other in the enum in the order of `SLOT_Z`.
    const auto index = static_cast<size_t>(action.getTarget()) - static_cast<size_t>(Target::ON_BG);
    if (isDetached || index >= animationSlots.size())
        return;

    Ref<NovelQAVLayer>& slot = animationSlots[index];
    if (action.getType() == Type::PLAY_QAV) {
        removeChild(slot);
        slot = NovelQAVLayer::create(token);
        addChild(slot, SLOT_Z[index]);
        slot->playQAV(action);
    } else if (slot && action.getType() == Type::EXIT_LOOP_QAV) {
        // The layer stays in its slot, so a later STOP_QAV still finds it.
        slot->exitLoopQAV(action);
    } else if (slot) {
        slot->stopQAV(action);
        removeChild(std::exchange(slot, nullptr).get());
    }
}

void NovelLayer::detach()
{
    // A second DETACH does nothing, so CONTINUE is sent once; `completeNovelPlayback` reads the
    // same flag and then sends only FINISHED.
    if (std::exchange(isDetached, true))
        return;
    touchListener->remove();
    buttons->removeFromParent();
    mainQueue().async([self = Ref(this)] { callIfSet(self->statusCallback, CONTINUE); });
}

}
