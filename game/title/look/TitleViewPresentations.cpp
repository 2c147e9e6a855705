/*
 * Plays the title's timed scenes as chains of actions: the notice of the lost city, and the
 * captions, ready sign and zoom of the first-play opening. Each chain moves on by calling the next
 * method or the caller's callback from its last steps. They leave parts hidden or transparent,
 * which resetTitleLayout puts right when the title is shown again.
 */
#include "engine/actions/Actions.h"
#include "engine/scene/View.h"
#include "engine/timeline/QAVNode.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/callIfSet.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/title/look/TitleBackground.h"
#include "game/title/look/TitleView.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

constexpr char LOST_ANIMATION[] = "ui/opening/effect/OpeningLost/OpeningLost.qav";
constexpr Point NOTICE_RISE{ 0, 40 };
constexpr float OLD_CITY_ZOOM = 1.2f;
constexpr float OLD_CITY_SECONDS = 10;

Ref<Node> createCaption(Resources::Image image)
{
    auto caption = AssetFileUtils::getSprite(nullptr, Resources::getPath(image));
    caption->setPosition(visibleSize().center());
    caption->setOpacity(0);
    return caption;
}

// Starts the caption and goes on without waiting for it.
Ref<Action> startCaption(const Ref<Node>& caption, float seconds)
{
    return call([=] { caption->runAction(sequence({ fadeIn(1), delay(seconds), fadeOut(1) })); });
}

}

void TitleView::doPlayLostDescription()
{
    // Set before the first fade, so that a loading message arriving at any point of the notice is
    // held back until endNotice.
    isPlayingNotice = true;
    part(VERSION)->runAction(fadeOut(0.5f));
    part(TITLE_INFO)->runAction(fadeOut(0.3f));
    titleLogo->stopAllActions();
    titleLogo->runAction(sequence({ fadeOut(0.5f), call([this] { startLostAnimation(); }) }));
    stopPromptAndBackground();
}

void TitleView::startLostAnimation()
{
    auto animation = TitleBackground::createAnimation(LOST_ANIMATION);
    // Without the animation the text follows directly, so the notice still reaches its end and
    // releases the waiting message.
    if (!animation)
        return playLostDescription();

    // The upper edge of the centred background: 720 for a picture 800 high on a screen 640 high.
    const float top = (visibleSize().height + backGroundSprite->getContentSize().height) / 2;
    animation->setPosition({ ScreenResolution::getOffsetXForSuperWideScreen(), top });
    animation->getAnimation().AddEventHandler(
        "vanish", [this] { setBackGroundSprite(TitleBackground::createPlain(Resources::Background::Bg0020)); });
    // The animation is captured as a plain pointer, since a counted reference in its own handler
    // would keep it alive. Its removal comes last because the handler belongs to it.
    animation->getAnimation().AddEventHandler("end", [this, playing = animation.get()] {
        BgmEngine::getInstance()->changeVolume(1, 2);
        playLostDescription();
        playing->removeFromParent();
    });
    addChild(animation, NOTICE);
}

void TitleView::playLostDescription()
{
    Node* notice = part(LOST_DESCRIPTION);
    notice->setOpacity(0);
    // Lowered by 40 and raised by 40 again below, so the notice ends where the layout put it and
    // could be played once more.
    notice->setPosition(notice->getPosition() - NOTICE_RISE);
    notice->setVisible(true);
    notice->runAction(sequence({
        delay(1.5f),
        parallel({ fadeIn(0.8f), moveBy(0.8f, NOTICE_RISE) }),
        delay(2.7f),
        fadeOut(0.5f),
        after(0.1f, [this] { endNotice(); }),
    }));
}

void TitleView::endNotice()
{
    // The flag has to fall first, or the stored setLoadingMessage would see a notice still playing
    // and put itself off again.
    isPlayingNotice = false;
    callIfSet(std::exchange(showAfterNotice, nullptr));
}

void TitleView::showOpeningStartTelop()
{
    titleLogo->stopAllActions();
    tapToStartImage->stopAllActions();
    for (Node* node :
        { titleLogo, tapToStartImage, part(QUESTION_BUTTON), part(TITLE_INFO), part(VERSION), part(USER_ID) })
        node->runAction(fadeOut(0.5f));

    Node* telop = part(OPENING_TELOP);
    telop->setVisible(true);
    telop->setOpacity(0);
    // The wait matches the half second in which the title's own parts fade out.
    telop->runAction(sequence({ delay(0.5f), fadeIn(1.5f) }));
}

void TitleView::showOldCityTelop(Callback onEnd)
{
    Ref<Node> city = addOldCity();
    Ref<Node> first = createCaption(Resources::Image::OpeningTelop3_1);
    Ref<Node> second = createCaption(Resources::Image::OpeningTelop3_2);
    addChild(first, CAPTIONS);
    addChild(second, CAPTIONS);

    auto revealCity = [this, city] {
        // The exchange happens while the black layer is opaque, so the jump from the title to the
        // old city is not seen.
        layoutRoot->setVisible(false);
        backGroundSprite->setVisible(false);
        city->setVisible(true);
        city->runAction(parallel({ scaleTo(OLD_CITY_SECONDS, 1), moveTo(OLD_CITY_SECONDS, visibleSize().center()) }));
    };
    layoutRoot->stopAllActions();
    blackLayer->setVisible(true);
    blackLayer->setOpacity(0);
    // The city appears at 1 second, the first caption starts at 3 and the second at 8. Black
    // returns from 11 to 12, just as the ten-second move of the city ends, so changing one delay
    // means adjusting the others. At 12.5 the nodes are removed and onEnd is called with the
    // screen still black.
    blackLayer->runAction(sequence({
        sequence({ fadeIn(1), call(revealCity), fadeOut(1), delay(1) }),
        sequence({ startCaption(first, 2), delay(5), startCaption(second, 3), delay(3) }),
        sequence({ call([] { BgmEngine::getInstance()->stop(1); }), fadeIn(1), delay(0.5f) }),
        sequence({ on(city, removeSelf()), on(first, removeSelf()), on(second, removeSelf()), call(std::move(onEnd)) }),
    }));
}

// Hidden, and zoomed in on one place of it.
Ref<Node> TitleView::addOldCity()
{
    const Point center = visibleSize().center();
    const Point target{ ScreenResolution::getOffsetXForSuperWideScreen() + 410, visibleSize().height - 130 };
    auto city = TitleBackground::createPlain(Resources::Background::Bg0020Sepia);
    // Shifts the picture so that the target stays at its usual place despite the zoom. On a screen
    // of 960 by 640 without offset, the target (410, 510) is (-70, 190) from the centre, so the
    // picture goes to (494, 282), and 1.2 times that distance leads back to (410, 510).
    city->setPosition(center - (target - center) * (OLD_CITY_ZOOM - 1));
    city->setScale(OLD_CITY_ZOOM);
    city->setVisible(false);
    return add(city, BACKGROUND);
}

void TitleView::showReady()
{
    for (int tag : { READY, READY_BLINK }) {
        part(tag)->setVisible(true);
        part(tag)->setOpacity(0);
    }
    part(READY)->runAction(sequence({ delay(0.3f), fadeIn(0.1f) }));
    // The blinking part repeats every 1.5 seconds until hideReady stops it, while the plain sign
    // fades in once and stays.
    part(READY_BLINK)->runAction(forever(sequence({ delay(0.3f), fadeIn(0.1f), delay(1), fadeOut(0.1f) })));
}

void TitleView::hideReady()
{
    for (int tag : { READY, READY_BLINK }) {
        part(tag)->stopAllActions();
        part(tag)->setVisible(false);
    }
    part(OPENING_TELOP)->runAction(fadeOut(1));
}

void TitleView::zoomIntoBackground(Callback onRushing)
{
    titleLogo->runAction(fadeOut(1));
    // The factor 2 is the final scale of 3 less one, and must change with it. On a screen 960 wide
    // the target at 320 lies 160 left of the centre; tripled that is 480, and the move of 320 to
    // the right brings it back to 320. Both actions need the same easing to hold it there on the
    // way.
    const Point way = (visibleSize().center() - getZoomTargetPoint()) * 2;
    // The callback comes at 3 of the 4 seconds, and the picture is hidden one second after the
    // growth ends.
    auto rush = parallel({ easeIn(scaleTo(4, 3), 2), easeIn(moveBy(4, way), 2), after(3, std::move(onRushing)) });
    backGroundSprite->runAction(sequence({ std::move(rush), delay(1), hide() }));
}

Point TitleView::getZoomTargetPoint()
{
    return { visibleSize().width / 3, visibleSize().height / 2 };
}

}
