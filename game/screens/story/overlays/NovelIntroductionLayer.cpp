/*
 * Runs an introduction in two halves. `exec` finds the character and its card, starts the card,
 * halts the stage and swings a copy of the picture across the screen; the card's "inEnd" event
 * sets the stage going again and opens the layer to taps. `processTap`, called for the reader or
 * by the timer, then plays the card out, and the callback comes once the card has been removed.
 * `isTapEnabled` joins the halves: it is true only between "inEnd" and the first tap after it.
 */
#include "game/screens/story/overlays/NovelIntroductionLayer.h"

#include "engine/actions/Actions.h"
#include "engine/base/Log.h"
#include "game/assets/assetPath.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/screens/story/script/NovelAction.h"
#include "game/screens/story/script/NovelFiles.h"
#include "game/screens/story/stage/NovelSandboxView.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/animation/movies.h"

#include <filesystem>

namespace korvan {

using namespace engine;
using namespace engine::actions;
using novel::Target;

namespace {

// The moving picture lies above the card.
enum Z { CARD_Z = 2, PICTURE_Z = 4 };

constexpr float SWING_SECONDS = 0.5f;
constexpr float AUTO_SECONDS = 4;

// How each character's picture has to lie to fit its card, by the name of the card's file.
struct Pose {
    std::string_view name;
    float degrees = 6;
    Point shift;
    bool hasTwoCards = false; // the second is that of the main story's second part
    NovelSide usualSide = NovelSide::RIGHT;
};

constexpr Pose POSES[] = {
    { "char010", 17.29f, { 0, 0 }, true, NovelSide::LEFT },
    { "char020", 9.8f, { 0, 0 }, true },
    { "char040", 6, { 50, 30 }, true },
    { "char050", 6, { 0, 19 } },
    { "char060", 10, { -10, 40 } },
    { "char060_2", 5, { 80, -70 }, false, NovelSide::LEFT },
    { "char070", 6, { -18, 42 }, true },
    { "char080", 6, { -2, 70 } },
    { "char090", 6, { -10, 45 } },
    { "char100", 11, { -20, 10 } },
    { "char120", 7, { 20, 38 } },
    { "char130", 9, { 0, 18 } },
    { "char150", 7, { 25, 23 } },
    { "char300", 6, { -70, 50 } },
    { "char320", 6, { -105, -15 } },
    { "char330", 6, { -80, 15 } },
};

// Folder and extension don't count: a card file whose bare name is "char040" gets 6 degrees and a
// shift of (50, 30). A name that isn't listed gets the defaults of Pose: 6 degrees, no shift, one
// card, right side.
Pose poseOf(const std::string& cardFile)
{
    const std::string name = std::filesystem::path(cardFile).stem();
    const auto* pose = std::ranges::find(POSES, name, &Pose::name);
    return pose == std::end(POSES) ? Pose() : *pose;
}

// The script's side wins. Without one, char010 is looked for on the left, and a card that isn't
// listed on the right.
NovelSide sideOf(Target target, const Pose& pose)
{
    if (!isSide(target))
        return pose.usualSide;
    return target == Target::LEFT ? NovelSide::LEFT : NovelSide::RIGHT;
}

// The picture crosses over to the other side of the screen.
Point destinationOf(NovelSide side, bool isSideNamed, float width)
{
    // With a visible width of 960, a picture 600 wide and no margin, a character from the left
    // goes to x = 960 - 600 + 80 = 440, one from the right to 600 - 250 = 350. The pose's shift is
    // added by the caller.
    const float margin = ScreenResolution::getOffsetXForSuperWideScreen();
    if (side == NovelSide::LEFT)
        return { visibleSize().width - width + 80 - margin, isSideNamed ? -150 : -50 };
    return { width - 250 + margin, isSideNamed ? -250 : -285 };
}

}

// What every introduction needs besides the card and the sound that its action names.
void NovelIntroductionLayer::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Font::UI, Resources::QAV::MagicCircle);
}

Ref<NovelIntroductionLayer> NovelIntroductionLayer::create(const AssetToken& token)
{
    auto layer = make<NovelIntroductionLayer>();
    layer->token = token;
    return layer;
}

bool NovelIntroductionLayer::exec(NovelSandboxView& view, const NovelAction& action, const std::string& scenarioId,
    bool isAuto, std::function<void()> callback)
{
    const Pose pose = poseOf(action.getValue());
    const NovelSide side = sideOf(action.getTarget(), pose);
    const NovelSandboxNode* character = view.getSandbox()->getActiveNode(side);
    const Ref<QAVNode> animation = novel::loadAnimation(token, action.getValue());
    if (!character)
        logWarning("Nobody stands there to be introduced by {}", action.getValue());
    if (!character || !animation)
        return false;

    // Nothing has been changed up to here, so a false leaves the stage running and the callback
    // uncalled.
    onCompleted = std::move(callback);
    novel::playSound(token, action.getValue2());
    card = animation;
    card->setPosition({ ScreenResolution::getOffsetXForSuperWideScreen(), visibleSize().height });
    addChild(card, CARD_Z);
    // The handler holds a reference to the stage, which therefore still exists when it is set
    // going again. The automatic tap is counted from the card's arrival; if the reader has tapped
    // before it, it finds taps disabled and does nothing.
    card->getAnimation().AddEventHandler("inEnd", [this, isAuto, stage = Ref(&view)] {
        stage->setUpdateEnabled(true);
        isTapEnabled = true;
        if (isAuto)
            runAction(after(AUTO_SECONDS, [this] { processTap(false); }));
    });
    // The stage stands still from here until "inEnd".
    view.setUpdateEnabled(false);
    card->update(0);
    // Only the cards marked in POSES have the "top" part set to one of two scenes; every scenario
    // but VELMORIA_PLEX_2 gets the first.
    if (pose.hasTwoCards)
        stopAtLabel(card, "top", scenarioId == ScenarioMaster::VELMORIA_PLEX_2 ? "scene2" : "scene1");

    // This has to come before the swing, which starts from the picture's present position and
    // scale.
    view.getSandbox()->project(*character); // it may have entered in this very batch
    Sprite& picture = character->getVisualRepresentation();
    const Point destination = destinationOf(side, isSide(action.getTarget()), picture.getContentSize().width);
    swingAside(picture, destination + pose.shift, pose.degrees);
    return true;
}

// The picture itself belongs to the stage, so a copy in this layer moves in its stead. It starts
// exactly where and how the picture lies, which is why all of that is read before the picture is
// removed, and it ends at scale 1, whatever the stage's scale was.
void NovelIntroductionLayer::swingAside(Sprite& picture, Point destination, float degrees)
{
    const Ref<Sprite> copy = Sprite::createWithTexture(picture.getTexture());
    copy->setPosition(picture.getPosition());
    copy->setAnchorPoint(picture.getAnchorPoint());
    copy->setFlippedX(picture.isFlippedX());
    copy->setFlippedY(picture.isFlippedY());
    copy->setScale(picture.getScaleX(), picture.getScaleY());
    copy->runAction(easeExponentialOut(
        parallel({ rotateTo(SWING_SECONDS, degrees), moveTo(SWING_SECONDS, destination), scaleTo(SWING_SECONDS, 1) })));
    picture.removeFromParent();
    movedPicture = add(copy, PICTURE_Z);
}

void NovelIntroductionLayer::processTap(bool)
{
    // Taking the flag lets one tap through: a second one, or the timer after a tap, can't start
    // the way out again.
    if (!std::exchange(isTapEnabled, false))
        return;
    const auto leave = [this] {
        // The callback may remove this layer, so it is kept alive until the callback has returned.
        const Ref<Node> self(this);
        card->removeFromParent();
        std::exchange(onCompleted, nullptr)();
    };
    // The fade runs beside the card's way out and isn't waited for.
    movedPicture->runAction(fadeOut(SWING_SECONDS));
    // The handler is in place before the label plays. If the label can't be played, the layer
    // leaves at once, so the story isn't left waiting.
    card->getAnimation().AddEventHandler("end", leave);
    if (!playLabel(card, "scene", "out"))
        leave();
}

}
