/*
 * Plays the reveal of a prize over the scratch card. A movie runs through the labels show, open,
 * showItem and hide, and the event at the end of each starts the next step, except that hide waits
 * for a tap. The node reveal holds the shade, the movie and the prize picture, so endReveal can
 * remove them together before the scene decides how to go on. If the movie can't be created, the
 * prize and its text are shown at once and a timer stands in for the end of hide.
 */
#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/ColorLayer.h"
#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/assetPath.h"
#include "game/platform/sound/playEffect.h"
#include "game/platform/sound/voices/UnitVoiceEngine.h"
#include "game/screens/gacha/GachaScratchScene.h"
#include "game/screens/gacha/scratching/GachaScratchContentNode.h"
#include "game/ui/UIUtil.h"
#include "game/ui/ZOrder.h"
#include "game/ui/animation/movies.h"
#include "game/ui/layers/ModalLayer.h"
#include "game/ui/widgets/LineMessageNode.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;
using Sound = Resources::Sound;

namespace {

constexpr int REVEAL_Z = 1000;
constexpr float ANIMATION_SCALE = 2;
constexpr float DIM_SECONDS = 0.2f;
constexpr float WHITE_IN_SECONDS = 0.5f;
constexpr float WHITE_OUT_SECONDS = 1;
constexpr float PRIZE_SECONDS = 1;
constexpr float SECONDS_TO_CLEAR = 0.5f;

}

void GachaScratchScene::playReveal(const RevealedPrize& prize)
{
    reveal = Node::create();
    addChild(reveal, REVEAL_Z);
    // Takes over in the frame in which the layer goes that waited for the answer, or the card would flash up in
    // between.
    const auto shade = ColorLayer::create();
    shade->runAction(fadeTo(0, ModalLayer::DIMMED));
    reveal->addChild(shade);

    // Taps count only from the moment the message is done, since nothing else sets SHOWING_PRIZE.
    // An empty text sets it at once.
    auto tell = [this, text = prize.text] { showLineMessage(text, [this] { state = State::SHOWING_PRIZE; }); };
    // Assigned anew for each reveal, so a failed one leaves null here and not the movie of the
    // time before.
    scratching = QAVNode::create(assetPath(token, Resources::QAV::LotteryScratch));
    if (!scratching) {
        showPrize(prize);
        return tell();
    }
    scratching->setPosition(visibleSize().center());
    scratching->setScale(ANIMATION_SCALE);
    reveal->addChild(scratching);

    auto& animation = scratching->getAnimation();
    animation.AddEventHandler("showEnd", [this] {
        playLabel(scratching, "scene", "open");
        playEffect(token, Sound::ScratchOpen);
    });
    animation.AddEventHandler("whiteStart", [this] { flashWhite(); });
    // The prize is copied into the handler, which runs long after the caller's reference has gone.
    animation.AddEventHandler("openEnd", [this, prize] {
        playLabel(scratching, "scene", "showItem");
        showPrize(prize);
    });
    animation.AddEventHandler("showItemEnd", tell);
    animation.AddEventHandler("hideEnd", [this] { endReveal(); });
    playLabel(scratching, "scene", "show");
}

void GachaScratchScene::flashWhite()
{
    whiteFlash = ColorLayer::create({ 255, 255, 255, 0 });
    whiteFlash->runAction(fadeIn(WHITE_IN_SECONDS));
    // Added to the scene and not to reveal, so that neither goToNext nor endReveal touches it.
    // showPrize fades it out and lets it remove itself.
    addChild(whiteFlash, ZOrder::LOADING);
    playEffect(token, Sound::EnvelopeOpen);
}

// The stamps below are brought up to date when the white has faded.
void GachaScratchScene::showPrize(const RevealedPrize& prize)
{
    const auto updateStamps = [this] {
        for (const auto& cell : card->getIndexNodes())
            cell->updateIndexNode();
    };
    // removeSelf comes last, after the stamps have changed. Without a flash, as when there is no
    // movie, they change right away.
    if (whiteFlash)
        whiteFlash->runAction(sequence({ fadeOut(WHITE_OUT_SECONDS), call(updateStamps), removeSelf() }));
    else
        updateStamps();
    // The node removes itself, so the pointer is dropped here and the next reveal can't find an
    // old flash.
    whiteFlash = nullptr;

    if (const auto picture = prize.picture.empty() ? nullptr : Sprite::create(prize.picture)) {
        picture->setPosition(visibleSize().center());
        picture->setOpacity(0);
        picture->runAction(fadeIn(PRIZE_SECONDS));
        reveal->addChild(picture);
    }
    playEffect(token, Sound::Cardopen);
    if (!prize.voice.empty())
        UnitVoiceEngine::getInstance()->say(prize.voice);
}

void GachaScratchScene::goToNext()
{
    if (state != State::SHOWING_PRIZE)
        return; // another finger was faster
    state = State::BUSY;
    // The movie is left out of the fading, because its hide label takes it away.
    for (const auto& part : reveal->getChildren()) {
        if (part != scratching)
            part->runAction(fadeOut(DIM_SECONDS));
    }
    // If hide doesn't play, its hideEnd event won't come, so a timer ends the reveal instead. Its
    // 0.5 seconds leave room for the fade of 0.2.
    if (!playLabel(scratching, "scene", "hide"))
        runAction(after(SECONDS_TO_CLEAR, [this] { endReveal(); }));
}

void GachaScratchScene::endReveal()
{
    reveal->removeFromParent();
    checkScratchCardAfterScratched();
}

void GachaScratchScene::showLineMessage(const std::string& text, Callback onShown)
{
    // Calling back without a sound or a message keeps the flow going for callers that wait for
    // onShown, both in the reveal and on leaving.
    if (text.empty())
        return onShown();
    playEffect(token, Sound::Success01);
    LineMessageNode::playEach(
        token, this, nullptr, { text }, std::move(onShown), UIUtil::KEEP_LINE_MESSAGE_LONG_DURATION);
}

}
