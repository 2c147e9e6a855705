/*
 * Plays a back, a front and a motion effect at one origin while the motion steers the pictures of
 * the old and, if given, the new form. play() creates the effects before the swap, and start()
 * puts them on the layer with the old picture. From then on the motion's events add and remove
 * sprites, and update(), which has to be called from outside, places them by the motion's movies.
 * start() changes the visibility of the layer and the figure, and only the destructor gives it
 * back, so the reference must be kept for as long as the swap is to be seen.
 */
#include "game/battle/actions/swap/PictureSwap.h"

#include "game/assets/AssetFileUtils.h"
#include "game/base/saturatingInt.h"
#include "game/battle/hud/BikeUnitEffectLayer.h"
#include "game/ui/animation/movies.h"
#include "game/ui/shaders/Shaders.h"

namespace korvan {

using namespace engine;

namespace {

// The order of Script::files, and the index into `animations`.
enum File { BACK, FRONT, MOTION };
// Each silhouette must come right after its picture, because onMotionEvent() reaches it by adding
// 1.
enum Z { BACK_Z, MOTION_Z, BEFORE_Z, BEFORE_SILHOUETTE_Z, AFTER_Z, AFTER_SILHOUETTE_Z, FRONT_Z };

// An event that brings one of the four sprites on, or takes it off.
struct Cue {
    const char* event;
    bool isOfAfter;
    bool isSilhouette;
    bool shows;
};

// The old picture has no cue that shows it, since start() adds it at once.
constexpr Cue CUES[] = {
    { "startColorTransformBefore", false, true, true },
    { "stopColorTransformBefore", false, true, false },
    { "hideUnitBefore", false, false, false },
    { "showUnitAfter", true, false, true },
    { "startColorTransformAfter", true, true, true },
    { "stopColorTransformAfter", true, true, false },
};

}

Ref<PictureSwap> PictureSwap::play(BikeUnitEffectLayer& layer, const AssetToken& token, Script script)
{
    std::array<Ref<QAVNode>, 3> animations;
    if (script.files.size() < animations.size() || !script.figure)
        return nullptr;
    // A missing effect ends the call here, before the layer or the figure has been touched.
    for (size_t index = 0; index < animations.size(); ++index) {
        if (!(animations[index] = createEffect(token, script.files[index])))
            return nullptr;
    }

    const auto swap = make<PictureSwap>(layer, std::move(script));
    swap->start(token, animations);
    return swap;
}

// The visibility is read from the member `script`, as `what` has been moved from by then. That
// works because `script` is declared ahead of the two flags.
PictureSwap::PictureSwap(BikeUnitEffectLayer& effects, Script what)
    : layer(&effects)
    , script(std::move(what))
    , wasLayerVisible(effects.isVisible())
    , wasFigureVisible(script.figure->isVisible())
{
}

// The back and front effects may outlast a motion that has ended.
PictureSwap::~PictureSwap()
{
    // A motion that still has a parent means that the swap is cut short, so all three effects go
    // with it.
    if (animations[MOTION]->getParent()) {
        for (const auto& animation : animations)
            animation->removeFromParent();
    }
    for (const auto& sprite : { before.picture, before.silhouette, after.picture, after.silhouette }) {
        if (sprite)
            sprite->removeFromParent();
    }
    script.figure->setVisible(wasFigureVisible);
    layer->setVisible(wasLayerVisible);
}

void PictureSwap::start(const AssetToken& token, const std::array<Ref<QAVNode>, 3>& files)
{
    animations = files;
    prepare(before, token, script.beforePicture);
    before.origin = script.origin;
    if (!script.afterPicture.empty()) {
        prepare(after, token, script.afterPicture);
        // The new form's place depends on the size of its picture, which prepare() has to load
        // first.
        after.origin = script.placeAfter(after.picture->getContentSize());
    }

    std::vector<std::string> events = script.events;
    for (const Cue& cue : CUES)
        events.push_back(cue.event);
    layer->setVisible(true); // also in lightweight mode
    layer->playQavAndAddEvent(script.origin, animations[BACK], {}, 1, BACK_Z, true, {});
    layer->playQavAndAddEvent(script.origin, animations[FRONT], {}, 1, FRONT_Z, true, {});
    // The lambda holds a bare `this`, so whileAlive() ties it to the life of the swap.
    layer->playQavAndAddEvent(script.origin, animations[MOTION], events, 1, MOTION_Z, true,
        whileAlive(this, [this](const std::string& event) { onMotionEvent(event); }));

    script.figure->setVisible(false);
    layer->addChild(before.picture, BEFORE_Z);
    // The old picture is on the layer before this first step, so that an event which comes with it
    // already finds the picture there.
    for (const auto& animation : animations)
        animation->update(0);
    update();
}

void PictureSwap::prepare(Form& form, const AssetToken& token, const std::string& picture) const
{
    for (Ref<Sprite>* sprite : { &form.picture, &form.silhouette }) {
        *sprite = AssetFileUtils::getSprite(token, picture);
        (*sprite)->setFlippedX(script.isMirrored);
    }
    form.silhouette->setProgram(getShader(Shader::KRVTextureFlatColorShader));
}

void PictureSwap::onMotionEvent(const std::string& event)
{
    const auto cue = std::ranges::find_if(CUES, [&](const Cue& each) { return event == each.event; });
    // Without a new picture only the old silhouette's cues count. "hideUnitBefore" is then passed
    // over, or nothing would be left to see.
    if (cue != std::end(CUES) && (after.picture || (cue->isSilhouette && !cue->isOfAfter))) {
        const Form& form = cue->isOfAfter ? after : before;
        const Ref<Sprite>& sprite = cue->isSilhouette ? form.silhouette : form.picture;
        // Taking the sprite off first lets a repeated "show" event add it again without it having
        // two parents. For "startColorTransformAfter" the Z is AFTER_Z + 1, which is
        // AFTER_SILHOUETTE_Z.
        sprite->removeFromParent();
        if (cue->shows)
            layer->addChild(sprite, (cue->isOfAfter ? AFTER_Z : BEFORE_Z) + cue->isSilhouette);
        // Places the sprite at once, so that it is not drawn where it was last.
        follow(form);
    }
    if (std::ranges::count(script.events, event) > 0)
        script.onEvent(event);
}

bool PictureSwap::update()
{
    if (!animations[MOTION]->getParent())
        return false;

    follow(before);
    follow(after);
    return true;
}

void PictureSwap::follow(const Form& form) const
{
    if (!form.picture)
        return;

    const QAV::Movie* movie = animations[MOTION]->findMovie(form.movie);
    syncSpriteWithQAVMovie(form.picture, movie, form.origin);
    syncSpriteWithQAVMovie(form.silhouette, movie, form.origin);
    // While the colour movie is not found, the silhouette keeps its last colour and opacity.
    if (const QAV::Movie* color = animations[MOTION]->findMovie(form.colorMovie)) {
        form.silhouette->setColor(getMovieColor(*color));
        form.silhouette->setOpacity(saturatingInt(color->GetAlpha() * 255));
    }
}

}
