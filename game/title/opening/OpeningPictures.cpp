/*
 * Plays the two picture stories as sets of timed actions on the running scene. Nothing waits for
 * anything else: pictures, captions and curtains all start in the same moment, and each counts its
 * own delay from there, so moving one time means checking the others against it. The last curtain
 * closes the story and calls onEnd. The nodes are not removed here.
 */
#include "game/title/opening/OpeningPictures.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/ColorLayer.h"
#include "engine/graphics/nodes/Sprite.h"
#include "engine/scene/Director.h"
#include "engine/scene/View.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/SoundCore.h"
#include "game/ui/ZOrder.h"

#include <algorithm>
#include <optional>

namespace korvan::openingPictures {

using namespace engine;
using namespace engine::actions;

namespace {

using enum Resources::Background;
using enum Resources::Image;
using enum Resources::Sound;

// Captions lie above the curtains, so they can be read while the screen is all white. All three
// depths stay below MODAL.
enum Depth { PICTURES = ZOrder::MODAL - 3, CURTAIN, CAPTIONS };

// The curtains' colours start with an alpha of 0, so a curtain is invisible until it is faded in
// or given an opacity.
constexpr Rgba BLACK{ 0, 0, 0, 0 };
constexpr Rgba WHITE{ 255, 255, 255, 0 };
constexpr float LAST_MOMENT = 0.16f;

// Times are seconds from the story's beginning.
struct Caption {
    // The four times follow one another. The first caption before the battle starts at 4.5, is
    // full at 5, holds until 7 and is gone at 7.5, ahead of the next one at 8.2.
    Resources::Image image;
    float start;
    float fadeIn;
    float hold;
    float fadeOut;
    std::optional<Resources::Sound> voice = std::nullopt;
};

constexpr Caption BEFORE_BATTLE[] = {
    { OpeningTelop1_1, 4.5f, 0.5f, 2, 0.5f, VoiceLireloOpening01 },
    { OpeningTelop1_2, 8.2f, 0.8f, 0, 0.5f, VoiceLireloOpening02 },
    { OpeningTelop1_3, 10.3f, 0.5f, 1, 0.5f, VoiceLireloOpening03 },
};
constexpr float CAPTION_HEIGHT = 108;

constexpr Caption AFTER_BATTLE[] = {
    { OpeningTelop2_1, 3, 1, 1, 1 },
    { OpeningTelop2_2, 6.5f, 1, 2.5f, 1 },
    { OpeningTelop2_3, 12, 1, 4.5f, 0.5f },
};

void playCaption(const AssetToken& token, const Caption& caption, Point position)
{
    // The voice starts together with the fade-in, not after it. A caption without a voice runs
    // through the same steps in silence.
    auto speak = [token, voice = caption.voice] {
        if (voice)
            SoundCore::getInstance()->playEffect(assetPath(token, *voice));
    };
    auto shown = AssetFileUtils::getSprite(token, Resources::getPath(caption.image));
    shown->setPosition(position);
    shown->setOpacity(0);
    shown->runAction(sequence(
        { delay(caption.start), call(speak), fadeIn(caption.fadeIn), delay(caption.hold), fadeOut(caption.fadeOut) }));
    runningScene()->addChild(shown, CAPTIONS);
}

// In the middle of the screen, and not to be seen yet.
Ref<Sprite> addPicture(const AssetToken& token, Resources::Background name)
{
    auto picture = AssetFileUtils::getBackgroundSprite(token, Resources::getPath(name));
    picture->setPosition(visibleSize().center());
    picture->setOpacity(0);
    return runningScene()->add(picture, PICTURES);
}

Ref<Node> addCurtain(Rgba color)
{
    return runningScene()->add(ColorLayer::create(color), CURTAIN);
}

// From a little too large and off the middle until it just covers the screen.
void settle(Node& picture, Point from, float start, Ref<Action> meanwhile)
{
    const Size screen = visibleSize();
    const Size size = picture.getContentSize();
    // The larger ratio wins, so that no edge stays bare. A screen of 1000 by 500 and a picture of
    // 1250 by 1000 give 0.5 for the height and 0.8 for the width; at 0.8 the width fits and the
    // height of 800 reaches over.
    const float cover = std::max(screen.height / size.height, screen.width / size.width);
    picture.setScale(1.2f);
    picture.setPosition(screen.center() + from);
    picture.runAction(
        sequence({ delay(start), parallel({ scaleTo(7, cover), moveTo(7, screen.center()), std::move(meanwhile) }) }));
}

}

void playBeforeBattle(const AssetToken& token, Callback playMusic, Callback onEnd)
{
    BgmEngine::getInstance()->stop(BgmEngine::USUAL_FADE_OUT);

    auto city = addPicture(token, OpLirelo1);
    city->setScale(1.2f);
    // The city appears at second 2 behind the black curtain and is hidden at 6, just as the riders
    // appear. These fade out from 9 to 9.5 while the night fades in over the same half second.
    city->runAction(
        sequence({ delay(2), fadeTo(0, 255), parallel({ moveBy(5, { 50, 0 }), sequence({ delay(4), hide() }) }) }));
    auto riders = addPicture(token, OpLirelo2);
    riders->runAction(
        sequence({ delay(6), fadeTo(0, 255), parallel({ scaleTo(4, 1.06f), sequence({ delay(3), fadeOut(0.5f) }) }) }));
    auto night = addPicture(token, OpLirelo3);
    night->runAction(sequence({ delay(9), parallel({ fadeIn(0.5f), scaleTo(5, 1.4f) }) }));
    for (const Caption& caption : BEFORE_BATTLE)
        playCaption(token, caption, { visibleSize().center().x, CAPTION_HEIGHT });

    // The black is full at 1, starts to lift at 2 and is gone at 3, which is when the music
    // begins.
    addCurtain(BLACK)->runAction(sequence({ fadeIn(1), delay(1), fadeOut(1), call(std::move(playMusic)) }));
    // White is full at second 13, after the last caption has gone at 12.3, and onEnd follows at
    // 13.16.
    addCurtain(WHITE)->runAction(
        sequence({ delay(12.5f), easeIn(fadeIn(0.5f), 2), delay(LAST_MOMENT), call(std::move(onEnd)) }));
}

void playAfterBattle(const AssetToken& token, Callback onEnd)
{
    auto near = addPicture(token, CrystalMainVisualZoomin);
    near->setOpacity(255);
    // This picture is opaque from the start under the white curtain, so it needs no fade, and
    // delay(0) fills the place of one. It moves from 6 to 13, while the second picture fades in
    // over it from 12 on.
    settle(*near, { 72, -78 }, 6, delay(0));
    settle(*addPicture(token, CrystalMainVisual), { 48, -52 }, 12, fadeIn(1));
    for (const Caption& caption : AFTER_BATTLE)
        playCaption(token, caption, visibleSize().center());

    auto playLastMusic = [token] {
        BgmEngine::getInstance()->play(assetPath(token, Resources::Music::WithSecondTitle), true);
    };
    auto white = addCurtain(WHITE);
    // The story opens on full white, and the first caption is read on it from 3 to 6. The curtain
    // then clears, and the music starts at 7.
    white->setOpacity(255);
    white->runAction(sequence({ delay(6), fadeOut(1), call(playLastMusic) }));
    // Begins at 18, when the last caption has just faded, and calls onEnd at 19.16.
    addCurtain(BLACK)->runAction(
        sequence({ delay(18), easeIn(fadeIn(1), 2), delay(LAST_MOMENT), call(std::move(onEnd)) }));
}

}
