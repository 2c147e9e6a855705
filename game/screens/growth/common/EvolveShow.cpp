/*
 * Plays the full-screen show after a unit evolves or wakes an ability, then calls onEnded once.
 * onEnter() starts the evolve movie, whose "end" event leads to the get movie; that one reveals
 * the new form if the cast has one, and otherwise the old unit with a title for the ability.
 * Events named in the movies drive the pictures and sounds, so handlers are added before a movie
 * is started. A movie that is missing is passed over, and the skip button goes straight to end().
 */
#include "game/screens/growth/common/EvolveShow.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/ColorLayer.h"
#include "game/assets/assetPath.h"
#include "game/master/owned/Unit2.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/playEffect.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/animation/QAVBindSprite.h"
#include "game/ui/animation/movies.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/removeAndForget.h"
#include "game/ui/swallowTouches.h"
#include "game/ui/units/circles.h"
#include "game/ui/widgets/Button.h"

namespace korvan {

using namespace engine;

namespace {

// Drawn from back to front. Both unit pictures lie between the two halves of the circles, and the
// skip button stays above everything else in the list.
enum Level { CIRCLE_BACK_Z = 1, EVOLVE_Z, GET_Z, NEW_UNIT_Z, OLD_UNIT_Z, CIRCLE_FRONT_Z, MATERIAL_Z, TITLE_Z, SKIP_Z };

constexpr int SKIP = 3;
constexpr int MOST_MATERIALS = 5;
constexpr int DIMMED = 178;
constexpr float DIMMING_SECONDS = 1;

// By rarity, from 2 down to 5 up.
struct Reveal {
    const char* label;
    Resources::Sound sound;
};
constexpr Reveal REVEALS[] = {
    { "rare1", Resources::Sound::Tamashiiget01 },
    { "rare2", Resources::Sound::Tamashiiget02 },
    { "rare3", Resources::Sound::Tamashiiget05 },
    { "rare4", Resources::Sound::Tamashiiget06 },
};

const Reveal& getReveal(const Unit2& unit)
{
    // Rarity 3 gives index 1, "rare2". Rarity 1 is raised to 2 and takes the first entry, and 7 is
    // lowered to 5 and takes the last.
    return REVEALS[std::clamp(unit.getUnitMaster()->getRarity(), 2, 5) - 2];
}

}

void EvolveShow::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Layout::CompositionSkip, Resources::QAV::Evolve, Resources::QAV::Get,
        Resources::Sound::Cardopen, Resources::Sound::EvolutionStart);
    // This also brings in Tamashiiget02 for revealAbility, which plays it whatever the rarity.
    for (const Reveal& reveal : REVEALS)
        addAssets(files, reveal.sound);
    getCircleAssets(files);
}

EvolveShow::EvolveShow(AssetToken token, Cast cast, std::function<void()> onEnded)
    : token(std::move(token))
    , cast(std::move(cast))
    , onEnded(std::move(onEnded))
{
    swallowTouches(this);
}

void EvolveShow::onEnter()
{
    Node::onEnter();
    startFadeOut();
    playEvolveMovie();
    // If neither movie could be created, end() has already run by now, and onSkipPressed ignores
    // the button.
    addSkipButton();
}

void EvolveShow::startFadeOut()
{
    const auto shade = ColorLayer::create();
    shade->runAction(actions::fadeTo(DIMMING_SECONDS, DIMMED));
    addChild(shade);
    BgmEngine::getInstance()->stop(BgmEngine::USUAL_FADE_OUT);
}

void EvolveShow::playEvolveMovie()
{
    circles = addCircles(*this, visibleSize().center(), token, *cast.before->getUnitMaster(),
        cast.before->getLimitBreakRank(), { .back = CIRCLE_BACK_Z, .front = CIRCLE_FRONT_Z });
    QAVNode* evolving = play(Resources::QAV::Evolve, EVOLVE_Z);
    if (!evolving)
        return playGetMovie();

    // All five events get a handler, even with fewer materials, because showMaterial also has to
    // hide the souls that stay unused.
    for (int number = 1; number <= MOST_MATERIALS; ++number)
        evolving->getAnimation().AddEventHandler(
            "showMaterial" + std::to_string(number), [this, number] { showMaterial(number); });
    evolving->getAnimation().AddEventHandler("end", [this] {
        removeAndForget(unitPicture);
        // The movie must leave the stage before playGetMovie, since play() overwrites the member
        // without removing the node it held.
        removeAndForget(movie);
        playGetMovie();
    });
    // The picture binds to whatever `movie` holds, so this has to follow play().
    unitPicture = addPicture(*cast.before, "baseUnit", OLD_UNIT_Z);
    playLabel(evolving, "scene", "start");
    playEffect(token, Resources::Sound::EvolutionStart);
}

void EvolveShow::showMaterial(int number)
{
    auto* evolving = static_cast<QAVNode*>(movie.get());
    const std::string soul = "materialSoul" + std::to_string(number);
    // Numbers start at 1. With three materials, 1 to 3 read the entries 0 to 2, while 4 and 5 only
    // hide their souls.
    if (number > std::ssize(cast.materials)) {
        if (QAV::Movie* unused = evolving->findMovie(soul))
            unused->SetVisible(false);
        return;
    }
    const Unit2& material = *cast.materials[number - 1];
    stopAtLabel(evolving, soul, getReveal(material).label);
    addPicture(material, "material" + std::to_string(number), MATERIAL_Z);
}

void EvolveShow::playGetMovie()
{
    QAVNode* getting = play(Resources::QAV::Get, GET_Z);
    if (!getting)
        return end();

    // No new form in the cast means that the unit woke an ability.
    if (cast.after)
        revealNewForm(*getting);
    else
        revealAbility(*getting);
    playLabel(getting, "scene", "start");
}

void EvolveShow::revealNewForm(QAVNode& getting)
{
    auto& animation = getting.getAnimation();
    const Reveal reveal = getReveal(*cast.after);
    // The handlers run after this method has returned, so they hold the reveal and the movie's
    // pointer by value.
    animation.AddEventHandler(
        "showNewUnitSoul", [=, animated = &getting] { stopAtLabel(animated, "newUnitSoul", reveal.label); });
    animation.AddEventHandler("showNewUnit", [this] {
        playEffect(token, Resources::Sound::Cardopen);
        showNewUnit(*cast.after);
    });
    animation.AddEventHandler("setRarity", [=, this, animated = &getting] {
        playLabel(animated, "rarity", reveal.label);
        playEffect(token, reveal.sound);
    });
    animation.AddEventHandler("end", [this] {
        removeAndForget(movie);
        end();
    });
}

void EvolveShow::revealAbility(QAVNode& getting)
{
    // The title is created without play(), which would replace `movie`. The get movie has to stay
    // there, because it runs beneath the title and showNewUnit binds the picture to it.
    const auto title = QAVNode::create(assetPath(token, Resources::QAV::AbilityAwake));
    if (!title)
        return end();
    placeOnStage(title, TITLE_Z);
    abilityTitle = title;
    // Here the title's end closes the show; the get movie's own "end" has no handler in this case.
    title->getAnimation().AddEventHandler("end", [this] {
        removeAndForget(abilityTitle);
        end();
    });
    getting.getAnimation().AddEventHandler("showNewUnit", [this, title = title.get()] {
        // After a skip the title is gone but the get movie plays on, so this event can still come.
        // The raw pointer is used only while the member still holds the title.
        if (!abilityTitle)
            return;
        playEffect(token, Resources::Sound::Tamashiiget02);
        showNewUnit(*cast.before);
        playLabel(title, "label", "show");
    });
}

void EvolveShow::showNewUnit(const Unit2& unit)
{
    unitPicture = addPicture(unit, "newUnit", NEW_UNIT_Z);
    for (const auto& circle : circles)
        circle->runAction(actions::fadeOut(1));
}

void EvolveShow::addSkipButton()
{
    auto* layout = addScreenLayout(*this, token, Resources::Layout::CompositionSkip, SKIP_Z);
    layout->onTap(SKIP, [this] { onSkipPressed(); });
}

// Of an ability's reveal only the word goes: its light stays until the unit's page is there.
void EvolveShow::onSkipPressed()
{
    // An empty callback means that the show is over, so a late or second press does nothing.
    if (!onEnded)
        return;
    removeAndForget(unitPicture);
    // Only an ability's reveal has a title. In the evolve movie, or while a new form is revealed,
    // the movie itself goes.
    removeAndForget(abilityTitle ? abilityTitle : movie);
    end();
}

void EvolveShow::end()
{
    // The callback is taken out before it is called. A movie's "end" that comes after a skip finds
    // it empty, and the local copy stays valid even if the call destroys this node.
    if (const auto once = std::exchange(onEnded, nullptr))
        once();
}

QAVNode* EvolveShow::play(Resources::QAV file, int z)
{
    const auto animation = QAVNode::create(assetPath(token, file));
    // The member is set even when creation fails, so it is null then and doesn't keep the previous
    // movie.
    movie = animation;
    if (animation)
        placeOnStage(animation, z);
    return animation.get();
}

void EvolveShow::placeOnStage(const Ref<QAVNode>& animation, int z)
{
    animation->setPosition({ ScreenResolution::getOffsetXForSuperWideScreen(), visibleSize().height });
    addChild(animation, z);
}

// `followed` names the part of the current movie that the picture is bound to. The picture starts
// fully transparent, and the result is null if it couldn't be created.
Ref<QAVBindSprite> EvolveShow::addPicture(const Unit2& unit, const std::string& followed, int z)
{
    const auto picture = QAVBindSprite::create(assetPath(token, unit.getUnitMaster()->getImagePath()));
    if (picture) {
        picture->setOpacity(0);
        picture->bind(static_cast<QAVNode*>(movie.get()), followed);
        addChild(picture, z);
    }
    return picture;
}

}
