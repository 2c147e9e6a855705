/*
 * Shows an animation as a node: ForEachShown hands over the parts with their places on the stage,
 * and draw turns them into quads tinted with the node's own colour and opacity. `textures` runs
 * parallel to the timeline's pictures. The stage's y points down and the node's up;
 * getStageToNodeTransform joins the two for drawing, taps and the content box. `animation` exists
 * after a successful initWithQAVFile, and the other methods build on it.
 */
#include "engine/timeline/QAVNode.h"

#include "engine/graphics/Renderer.h"
#include "engine/graphics/TextureCache.h"
#include "engine/timeline/TimelineCache.h"

namespace engine {

using QAV::Part;
using Placement = QAV::Animation::Placement;

namespace {

// The stage's y runs down, so a picture's first row belongs at the low end of its box.
constexpr Rect WHOLE_TEXTURE_UPSIDE_DOWN{ 0, 1, 1, -1 };

uint8_t shareOf(uint8_t whole, float share)
{
    // Rounds to the nearest: half of 255 is 127.5 and becomes 128. The share must lie between 0
    // and 1, as Movie's getters ensure.
    return static_cast<uint8_t>(whole * share + 0.5f);
}

}

Ref<QAVNode> QAVNode::create(const std::string& path, bool isSteppedByOwner)
{
    return engine::create<QAVNode>(path, isSteppedByOwner);
}

void QAVNode::preload(const std::string& path, std::function<void()> onDone)
{
    QAV::TimelineCache::getInstance().preload(path, std::move(onDone));
}

QAVNode::QAVNode() = default;
QAVNode::~QAVNode() = default;

bool QAVNode::initWithQAVFile(const std::string& path, bool isSteppedByOwner)
{
    const auto timeline = QAV::TimelineCache::getInstance().load(path);
    if (!timeline)
        return false;

    animation.emplace(timeline, this);
    playsByItself = !isSteppedByOwner;
    setContentSize(timeline->stage);
    // Must come before replaceTexture, which fills as many places as there are. With two empty
    // names it loads the pictures that the timeline lists.
    textures.resize(timeline->pictures.size());
    replaceTexture("", "");
    if (std::ranges::any_of(timeline->parts, [](const Part& part) { return !part.tapEvent.empty(); }))
        listenForTaps();
    return true;
}

void QAVNode::replaceTexture(std::string_view pictureName, const std::string& path)
{
    for (size_t index = 0; index < textures.size(); ++index) {
        const std::string& own = animation->GetTimeline().pictures[index];
        // Just the file name counts: `star.png` fits `ui/star.png`. Without a slash, npos + 1 is 0
        // and the whole name is compared.
        if (!pictureName.empty() && std::string_view(own).substr(own.rfind('/') + 1) != pictureName)
            continue;
        const Ref<Texture> other = path.empty() ? nullptr : TextureCache::getInstance().load(path);
        textures[index] = other ? other : TextureCache::getInstance().load(own);
    }
}

void QAVNode::listenForTaps()
{
    const auto onEnded = [this](const Touch& touch) {
        const Transform stageToWorld = getNodeToWorldTransform() * getStageToNodeTransform();
        animation->Tap([&](const Placement& placement) {
            // Both ends of the touch are tested against the part's place at release.
            const Transform worldToPart = (stageToWorld * placement.toStage).inverted();
            const Rect box = getBox(*placement.part);
            return box.contains(worldToPart.apply(touch.startLocation))
                && box.contains(worldToPart.apply(touch.location));
        });
    };
    tapListener = addListener({ .onBegan = [this](const Touch&) { return isVisibleInTree(); }, .onEnded = onEnded });
}

void QAVNode::setButtonsEnabled(bool enable)
{
    if (tapListener)
        tapListener->setEnabled(enable);
}

void QAVNode::onEnter()
{
    Node::onEnter();
    if (playsByItself)
        scheduleEveryFrame("timeline", [this](float seconds) { animation->Exec(seconds); }, Phase::Animations);
}

void QAVNode::cleanUp()
{
    Node::cleanUp();
    // When this is called from an event's handler, the step under way ends after that handler
    // instead of firing further events.
    animation->Interrupt();
}

void QAVNode::draw(Renderer& renderer, const Transform& nodeToWorld, bool)
{
    const Transform stageToWorld = nodeToWorld * getStageToNodeTransform();
    const Rgba tint = withAlpha(getDisplayedColor(), getDisplayedOpacity());
    const auto drawPart = [&](const Placement& placement) {
        const Part& part = *placement.part;
        Texture* texture = part.picture == Part::NONE ? nullptr : textures[part.picture].get();
        if (part.picture != Part::NONE && !texture)
            return;

        const auto [red, green, blue, alpha] = placement.color;
        const Rgba color{ shareOf(tint.r, red), shareOf(tint.g, green), shareOf(tint.b, blue), shareOf(tint.a, alpha) };
        const Quad quad = Quad::covering(getBox(part), WHOLE_TEXTURE_UPSIDE_DOWN, color);
        const Material material{ texture, getProgram(), part.isAdditive ? Blend::ADDITIVE : getBlend() };
        renderer.draw(material, quad, stageToWorld * placement.toStage, getGlobalZOrder());
    };
    // std::cref keeps std::function from copying the lambda, which could cost an allocation per
    // draw.
    animation->ForEachShown(std::cref(drawPart));
}

Rect QAVNode::getContentBox() const
{
    return getStageToNodeTransform().apply(Rect({}, animation->GetStageSize()));
}

Transform QAVNode::getStageToNodeTransform() const
{
    const Point anchor = isIgnoringAnchorForPosition() ? Point() : getAnchorPoint();
    const Point origin = animation->GetTimeline().origin * stageScale;
    const Size size = getContentSize();
    // Puts the timeline's origin on the anchor point. With a 200 by 100 stage, scale 1, origin
    // (100, 50) and anchor (0.5, 0.5), the offset is (0, 100), so the origin's y becomes 100 - 50
    // = 50, the node's middle.
    return { stageScale, 0, 0, -stageScale, anchor.x * size.width - origin.x, anchor.y * size.height + origin.y };
}

Rect QAVNode::getBox(const Part& part) const
{
    Size size = part.size;
    // An empty size means that there is a picture, because ForEachShown leaves out parts with
    // neither; so the index is valid.
    if (size.isEmpty() && textures[part.picture])
        size = textures[part.picture]->getContentSize();
    return { -part.anchor.x * size.width, -part.anchor.y * size.height, size.width, size.height };
}

}
