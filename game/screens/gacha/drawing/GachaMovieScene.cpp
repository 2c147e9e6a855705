/*
 * Plays the show of a draw, from the envelopes on the desk through opening them in turn to the way
 * out. The desk's callback starts the lottery animation. From then on, events of the two
 * animations, lottery and getting, call the next step, while tap says what a touch may do at the
 * moment and current says which item is shown. Where one of these animations can't be created, the
 * step it would have called is taken directly. leave() and goToResult() are the exits, and isOver
 * lets just the first of them run.
 */
#include "game/screens/gacha/GachaMovieScene.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/ColorLayer.h"
#include "game/app/openScreen.h"
#include "game/assets/assetPath.h"
#include "game/master/owned/Unit2.h"
#include "game/master/tutorial/TutorialType.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/voices/UnitVoiceEngine.h"
#include "game/screens/gacha/GachaNextSceneParameters.h"
#include "game/screens/gacha/drawing/EnvelopeDesk.h"
#include "game/screens/gacha/drawing/GachaResultScene.h"
#include "game/screens/gacha/drawing/playGachaSound.h"
#include "game/screens/gacha/drawing/rarityLooks.h"
#include "game/screens/units/ArtifactStatusScene.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/animation/movies.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/removeAndForget.h"
#include "game/ui/units/circles.h"
#include "game/ui/widgets/Button.h"
#include "game/ui/widgets/UIBackgroundNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/gacha/Envelope.h"
#include "game/userdata/player/isTeaching.h"
#include "game/userdata/units/Artifact.h"

namespace korvan {

using namespace engine;
using Sound = Resources::Sound;

namespace {

// The levels without a number count on from COVER_Z, so the circles lie at 9, the lottery at 10,
// the getting movie at 11, the picture at 12 and the skip button at 13. The cover at 8 lies over
// the desk at 2 but under the show itself.
enum Level { BACKGROUND_Z = 1, DESK_Z = 2, COVER_Z = 8, CIRCLE_Z, LOTTERY_Z, GET_Z, PICTURE_Z, SKIP_Z };
enum SkipTag { SKIP = 1, AUTO_ON, AUTO_OFF };

// The lottery animation numbers its places from 1 to 10 in the names of its movies.
constexpr size_t ENVELOPES_ON_TABLE = 10;
constexpr int LOWEST_HIGH_RARITY = 7;
// Out of 255, so the circle stays about a quarter transparent.
constexpr int CIRCLE_OPACITY = 191;
constexpr float COVER_SECONDS = 0.3f;
constexpr float CIRCLE_APPEARANCE_SECONDS = 0.25f;
constexpr float CIRCLE_FADE_SECONDS = 1;

// An artifact is asked about first, so its rarity plays no part. Otherwise rarity 6 still gets the
// ordinary circle and 7 the other one, whereas getRarityLook() treats 6 and above alike.
Resources::QAV getDrawCircle(const Envelope& item)
{
    if (item.getArtifact())
        return Resources::QAV::MagicCircleArtifact;
    return item.getRarity() < LOWEST_HIGH_RARITY ? Resources::QAV::MagicCircle : Resources::QAV::MagicCircleHighRarity;
}

}

// Takes in the files of the pages that may follow, because they are created with the same token as
// this scene.
void GachaMovieScene::getRequiredAssets(AssetNames& files)
{
    UIBackgroundNode::getRequiredAssets(files);
    EnvelopeDesk::getRequiredAssets(files);
    GachaResultScene::getRequiredAssets(files);
    UnitStatusScene::getRequiredAssets(files);
    ArtifactStatusScene::getRequiredAssets(files);
    GachaNextSceneParameters::getRequiredAssets(files);
    getCircleAssets(files);
    addAssets(files, Resources::Background::Bg0061, Resources::Layout::NovelSkip, Resources::QAV::MagicCircleArtifact,
        Resources::QAV::Get, Resources::QAV::Lottery, Sound::EnvelopeOpen, Sound::EnvelopePut, Sound::Cardopen);
    // Both sounds of a look are listed, since setGetRarity() chooses between them while the show
    // is running.
    for (const RarityLook& look : RARITY_LOOKS)
        addAssets(files, look.sound, look.soundWhenSkipped);
}

void GachaMovieScene::getRequiredContentAssets(AssetNames& files, const Items& items)
{
    // What depends on the items drawn: the picture that addItemPicture() shows, the page and voice
    // of a unit, and the page of an artifact.
    for (const auto& item : items) {
        files.insert(item->getImagePath());
        if (const auto unit = item->getUnit()) {
            UnitStatusScene::getRequiredContentAssets(files, unit);
            UnitVoiceEngine::getRequiredContentAssets(files, unit);
        }
        if (const auto artifact = item->getArtifact())
            ArtifactStatusScene::getRequiredContentAssets(files, artifact);
    }
    GachaResultScene::getRequiredContentAssets(files, items);
}

void GachaMovieScene::play(const Items& items, const NextScene& next)
{
    // The callback holds copies of the items and of the shared pointer, so it may run after play()
    // has returned. The scene gets its envelopes and parameters before it takes over, because the
    // show and its exits rely on both.
    openScreen(filesOf<GachaMovieScene>(items), [=](const AssetToken& token) {
        next->setToken(token);
        const auto movie = create(token);
        movie->setEnvelopes(items);
        movie->setNextSceneParameters(next);
        Director::getInstance().replaceScene(movie);
    });
}

bool GachaMovieScene::init(const AssetToken& granted)
{
    if (!SceneBase::init(granted))
        return false;
    // The back key would leave in the middle of the show, past the calls that lead on through
    // nextSceneParameters.
    setAndroidBackKeyEnabled(false);

    addBackdrop(*this, token, Resources::Background::Bg0061, BACKGROUND_Z)->setHeaderVisible(false);

    desk = add(make<EnvelopeDesk>(token, [this] { startLottery(); }), DESK_Z);
    // A touch is taken if tap names something to do when it begins. onTapped() asks again at its
    // end, since an animation event may have changed tap in between.
    addListener({ .onBegan = [this](const Touch&) { return tap != Tap::NOTHING; },
        .onEnded = [this](const Touch&) { onTapped(); } });
    // In the gacha tutorial the show can't be skipped as a whole. skipLayout then stays empty,
    // which is why leave() checks it.
    if (!isTeaching(TutorialType::GACHA))
        addSkipButton();
    return true;
}

void GachaMovieScene::setEnvelopes(Items drawn)
{
    items = std::move(drawn);
    // The desk is given the member, as the parameter has been moved from.
    desk->setEnvelopes(items);
}

void GachaMovieScene::onEnterTransitionDidFinish()
{
    SceneBase::onEnterTransitionDidFinish();
    // A draw without items has no envelope to open, so the scene leads on by itself. It does so
    // after the transition, so that one change of scene does not fall into another.
    if (items.empty())
        leave();
}

void GachaMovieScene::addSkipButton()
{
    skipLayout = addScreenLayout(*this, token, Resources::Layout::NovelSkip, SKIP_Z);
    skipLayout->hideChildren({ AUTO_ON, AUTO_OFF });
    skipLayout->onTap(SKIP, [this] { onSkipTapped(); });
}

// With everything gone that could still make a sound or a step.
void GachaMovieScene::onSkipTapped()
{
    MenuSound::play(MenuSound::DECIDE01);
    tap = Tap::NOTHING;
    clearItem();
    removeAndForget(lottery);
    removeAndForget(drawCircle);
    removeAndForget(getCircle);
    // The desk goes as well, since its callback could still call startLottery().
    desk->removeFromParent();
    goToResult();
}

void GachaMovieScene::onTapped()
{
    if (tap == Tap::SKIPS_OPENING)
        skipToGet();
    else if (tap == Tap::SHOWS_NEXT)
        goToNext();
}

void GachaMovieScene::startLottery()
{
    const auto cover = ColorLayer::create();
    cover->runAction(actions::fadeIn(COVER_SECONDS));
    addChild(cover, COVER_Z);

    lottery = QAVNode::create(assetPath(token, Resources::QAV::Lottery));
    // Without the animation there is no event to wait for, so the first item is shown at once.
    // lottery stays null, and onItemGone() then starts the later items itself.
    if (!lottery)
        return playGetMovie(false);
    lottery->setPosition(visibleSize().center());
    lottery->scaleForHeight(visibleSize().height);
    addChild(lottery, LOTTERY_Z);
    if (isSingle())
        playGacha();
    else
        playGachaMulti();
}

void GachaMovieScene::playGacha()
{
    // The animation asks for the circle and, at its end, hands over to the getting movie. The
    // circle is removed first because it is bound to the lottery, which playGetMovie() drops for a
    // single item.
    auto& animation = lottery->getAnimation();
    animation.AddEventHandler("showMagicCircle", [this] { playMagicCircleGacha(); });
    animation.AddEventHandler("end", [this] {
        removeAndForget(drawCircle);
        playGetMovie(false);
        playMagicCircleGet();
    });
    showEnvelope("", getItem());
}

void GachaMovieScene::playGachaMulti()
{
    // One animation serves the whole draw: it lays out the envelopes and opens the first, and
    // goToNext() sends it to the label "next" for the others. The handlers stay registered and
    // find the present item through getItem(), so they work for later items too.
    auto& animation = lottery->getAnimation();
    animation.AddEventHandler("envelopePut", [this] { playGachaSound(token, Sound::EnvelopePut); });
    animation.AddEventHandler("enableSkip", [this] { tap = Tap::SKIPS_OPENING; });
    animation.AddEventHandler("showMagicCircle", [this] {
        playMagicCircleGacha();
        playGachaSound(token, Sound::EnvelopeOpen);
    });
    animation.AddEventHandler("showGet", [this] {
        playGetMovie(false);
        playMagicCircleGet();
    });
    playLabel(lottery, "scene", "startMulti");

    // A smaller draw leaves places empty, and goes on as soon as its last envelope lies there.
    if (items.size() < ENVELOPES_ON_TABLE)
        animation.AddEventHandler(
            "show" + std::to_string(items.size()) + "End", [this] { playLabel(lottery, "scene", "showMultiEnd"); });
    // With 3 items, places 1 to 3 take the looks of items 0 to 2, while envelope4 to envelope10
    // are hidden along with their impacts. Beyond 10 items there is no place left here, and the
    // later ones get their look in goToNext().
    for (size_t place = 1; place <= ENVELOPES_ON_TABLE; ++place) {
        const std::string number = std::to_string(place);
        if (place <= items.size()) {
            showEnvelope(number, *items[place - 1]);
            continue;
        }
        for (const char* part : { "envelope", "impact" }) {
            if (QAV::Movie* unused = lottery->findMovie(part + number))
                unused->SetVisible(false);
        }
    }
}

// Its light is a movie of its own, which lies under the other envelopes.
void GachaMovieScene::showEnvelope(const std::string& number, const Envelope& item)
{
    // Place 3 with an item of rarity 5 stops envelopeAura3 and envelopeBody3 at "rare4". An empty
    // number names the parts used for a single item.
    for (const char* part : { "envelopeAura", "envelopeBody" })
        stopAtLabel(lottery, part + number, getRarityLook(item.getRarity()).envelope);
}

// It rises under the envelope, as the animation's movie of that name moves.
void GachaMovieScene::playMagicCircleGacha()
{
    // This runs again for later items and after a skip, so a circle that is already there is
    // replaced.
    removeAndForget(drawCircle);
    drawCircle = QAVBindQAVNode::create(assetPath(token, getDrawCircle(getItem())));
    if (!drawCircle)
        return;
    stopAtLabel(drawCircle, "scene", "vertical");
    setCircleElement(drawCircle, getItem().getElement());
    // Starts transparent, so that nothing flashes up before the movie it is bound to takes over.
    drawCircle->setOpacity(0);
    drawCircle->bind(lottery, "magicCircle");

    // The circle's own position follows the bound movie, so the shift for very wide screens is put
    // on a parent node.
    const auto stage = Node::create();
    stage->setPositionX(ScreenResolution::getOffsetXForSuperWideScreen());
    stage->addChild(drawCircle);
    addChild(stage, CIRCLE_Z);
}

// The envelope is opened at once. What is new still gets its whole reveal.
void GachaMovieScene::skipToGet()
{
    MenuSound::play(MenuSound::DECIDE01);
    playLabel(lottery, "scene", "skipMulti");
    // This must come before addItemPicture(): it clears away the former item's picture, and it
    // creates the movie to which the new picture is bound.
    playGetMovie(true);
    // Made here because the opening may not have reached its event for the circle yet.
    playMagicCircleGacha();
    if (!getItem().getUnit())
        stopAtLabel(drawCircle, "magicCircle", "hidden");
    addItemPicture();
    playItemVoice(false);
}

void GachaMovieScene::playGetMovie(bool isSkipped)
{
    // Taps have no effect until onItemShown() or goToNext() allows them again. In a larger draw
    // the lottery is kept, since goToNext() plays it on.
    tap = Tap::NOTHING;
    if (isSingle())
        removeAndForget(lottery);
    clearItem();

    getting = QAVNode::create(assetPath(token, Resources::QAV::Get));
    // No movie means no "end" event, so the step that it would call is taken here.
    if (!getting)
        return onItemShown();
    getting->setPosition({ ScreenResolution::getOffsetXForSuperWideScreen(), visibleSize().height });
    getting->scaleForHeight(visibleSize().height);
    addChild(getting, GET_Z);

    auto& animation = getting->getAnimation();
    animation.AddEventHandler("showNewUnitSoul",
        [this] { stopAtLabel(getting, "newUnitSoul", getRarityLook(getItem().getRarity()).effect); });
    animation.AddEventHandler("showNewUnit", [this] { revealItem(); });
    animation.AddEventHandler("setRarity", [=, this] { setGetRarity(isSkipped); });
    animation.AddEventHandler("end", [this] { onItemShown(); });
    animation.AddEventHandler("endNextMulti", [this] { onItemGone(); });

    // An item that was not skipped plays from the start, and a new one that was skipped joins at
    // "skipMulti". A skipped item that is not new goes straight to "rarityShowEnd", and its rarity
    // is set by this call instead of by the event.
    if (!isSkipped)
        playLabel(getting, "scene", isSingle() ? "start" : "getMulti");
    else if (getItem().getNew())
        playLabel(getting, "scene", "skipMulti");
    else {
        stopAtLabel(getting, "scene", "rarityShowEnd");
        setGetRarity(true);
    }
}

void GachaMovieScene::setGetRarity(bool isSkipped)
{
    const RarityLook& look = getRarityLook(getItem().getRarity());
    // The short form is for an item that was skipped and is not new. At rarity 4 it stops at
    // "rare3End" with Tamashiiget07, where the full form plays "rare3" with Tamashiiget05. Up to
    // rarity 3 both forms have the same sound.
    const bool isCutShort = isSkipped && !getItem().getNew();
    if (isCutShort)
        stopAtLabel(getting, "rarity", look.effectEnd);
    else
        playLabel(getting, "rarity", look.effect);
    playGachaSound(token, isCutShort ? look.soundWhenSkipped : look.sound);
}

// Where the item will stand. An artifact brings circles of its own.
void GachaMovieScene::playMagicCircleGet()
{
    // Removed before the check for a unit, so that the circle of an earlier unit does not stay
    // behind an artifact.
    removeAndForget(getCircle);
    const auto unit = getItem().getUnit();
    if (!unit)
        return;
    getCircle = createCircleNode(token, getItem().getElement(), getItem().getRarity(), false);
    if (!getCircle)
        return;
    getCircle->setOpacity(0);
    getCircle->runAction(actions::fadeTo(CIRCLE_APPEARANCE_SECONDS, CIRCLE_OPACITY));
    getCircle->setPosition(visibleSize().center());
    addChild(getCircle, CIRCLE_Z);
}

void GachaMovieScene::revealItem()
{
    if (!getItem().getUnit())
        stopAtLabel(drawCircle, "magicCircle", "hidden");
    addItemPicture();
    // The circle has marked the place until now and fades over one second once the picture is
    // there. The node itself stays until the next playMagicCircleGet() or a skip removes it.
    if (getCircle)
        getCircle->runAction(actions::fadeOut(CIRCLE_FADE_SECONDS));
    playItemVoice(true);
}

void GachaMovieScene::addItemPicture()
{
    picture = QAVBindSprite::create(assetPath(token, getItem().getImagePath()));
    if (!picture)
        return;
    picture->setOpacity(0);
    // An artifact's circles are added below as children of the picture, and cascading lets them
    // appear and fade with it.
    picture->setCascadeOpacityEnabled(true);
    picture->bind(getting, "newUnit");
    addChild(picture, PICTURE_Z);
    if (const auto artifact = getItem().getArtifact())
        addArtifactCircles(
            *picture, picture->getContentSize().center(), token, artifact->getMagicCirclePath(), { -1, 1 });
}

void GachaMovieScene::playItemVoice(bool alwaysWithCard)
{
    // After a skip, the voice of a unit that can speak takes the place of the card sound. In the
    // full reveal both are played.
    const auto unit = getItem().getUnit();
    const bool speaks = unit && unit->canSayGachaAppearanceVoice();
    if (alwaysWithCard || !speaks)
        playGachaSound(token, Sound::Cardopen);
    if (speaks)
        unit->sayGachaAppearanceVoice(token);
}

void GachaMovieScene::clearItem()
{
    // The picture goes first, as it is bound to the getting movie.
    removeAndForget(picture);
    removeAndForget(getting);
}

void GachaMovieScene::onItemShown()
{
    // A new item opens its page, and the page's callback carries on when it is closed. If there is
    // no page to open, the item is treated like one that is not new.
    if (getItem().getNew() && showDetails())
        return;
    if (isSingle())
        leave();
    else
        tap = Tap::SHOWS_NEXT;
}

// The page of a single item takes the movie's place, and leads on from there. That of one among several lies over it.
bool GachaMovieScene::showDetails()
{
    // goOn holds the parameters instead of this, because the page of a single item replaces the
    // scene. comeBack needs the scene, which waits under the pushed page, and whileAlive() ties
    // the callback to its life.
    const Callback goOn = [next = nextSceneParameters] { next->gotoNextScene(); };
    const Callback comeBack = whileAlive(this, [this] {
        Director::getInstance().popScene();
        goToNext();
    });
    const auto details = createDetailScene(isSingle() ? goOn : comeBack);
    if (details && isSingle())
        Director::getInstance().replaceScene(details);
    else if (details)
        Director::getInstance().pushScene(details);
    return details != nullptr;
}

Ref<SceneBase> GachaMovieScene::createDetailScene(Callback onClosed) const
{
    // onClosed may be moved, because at most one of the two calls of prepare is reached. With the
    // back button hidden, the callback is the page's way on.
    auto prepare = [&](const auto& details) -> Ref<SceneBase> {
        if (details) {
            details->setBackButtonVisible(false);
            details->setCallback(std::move(onClosed));
        }
        return details;
    };
    if (const auto unit = getItem().getUnit())
        return prepare(UnitStatusScene::create(token, unit, false, false, false));
    if (const auto artifact = getItem().getArtifact())
        return prepare(ArtifactStatusScene::create(token, artifact, false));
    return nullptr;
}

void GachaMovieScene::goToNext()
{
    tap = Tap::NOTHING;
    ++current;
    // With 3 items and current going from 0 to 1, the envelope at place 1 takes the look of
    // items[1]. A tap may skip this opening while the former item is still leaving; playGetMovie()
    // then clears that item away.
    if (current < items.size()) {
        playLabel(lottery, "scene", "next");
        showEnvelope("1", getItem());
        tap = Tap::SKIPS_OPENING;
    }
    // If the exit can't be played, "endNextMulti" won't come, so its step is taken directly. After
    // the last item, this is the way to the result.
    if (!playLabel(getting, "scene", "next"))
        onItemGone();
}

void GachaMovieScene::onItemGone()
{
    clearItem();
    // current may have passed the last item, so this is checked before another one is shown. With
    // a lottery its "showGet" event starts the next item; without one it is started here.
    if (current >= items.size())
        goToResult();
    else if (!lottery)
        playGetMovie(false);
}

void GachaMovieScene::goToResult()
{
    // A skip and the end of the last item can both lead here, and the second call must not replace
    // the scene again.
    if (std::exchange(isOver, true))
        return;
    const auto result = GachaResultScene::create(token);
    result->setEnvelopes(items);
    result->setNextSceneParameters(nextSceneParameters);
    Director::getInstance().replaceScene(result);
}

// From here on the skip button would lead to a second way out.
void GachaMovieScene::leave()
{
    if (std::exchange(isOver, true))
        return;
    // The scene may stay for a while, since gotoNextScene() can show an extra reward over it
    // before it changes scenes.
    if (skipLayout)
        skipLayout->setVisible(false);
    nextSceneParameters->gotoNextScene();
}

}
