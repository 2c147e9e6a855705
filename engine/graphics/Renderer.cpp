/*
 * Collects quads in the draw list of the current pass and hands the list to the painter when the
 * pass ends. beginFrame() opens the frame's pass and endFrame() orders, counts and paints it,
 * while drawInto() puts a pass of its own in front during a callback. Clips, stencils and matrices
 * are entries in the list's states, which batches refer to by index. A pop therefore changes just
 * the current index, and the entries stay for painting.
 */
#include "engine/graphics/Renderer.h"

#include "engine/graphics/gl/Painter.h"

namespace engine {

namespace {
constexpr Rgba SCREEN_COLOR{ 0, 0, 0, 255 };
}

Renderer& Renderer::getInstance()
{
    static Renderer instance;
    return instance;
}

Renderer::Renderer()
    : painter(std::make_unique<gl::Painter>())
{
}

Renderer::~Renderer() = default;

void Renderer::Pass::start()
{
    // Index 0 must be a valid state after clear(), since getState() reads it before anything is
    // pushed.
    list.clear();
    state = 0;
    outerStates.clear();
    stencilGlobalZ.reset();
}

void Renderer::beginFrame(Rect viewportInPixels, Size designSize)
{
    viewport = viewportInPixels;
    frameSize = designSize;
    // The finished list stays as lastFrame for nodes that repeat their quads, and the one before
    // it is handed back to be refilled.
    std::swap(frame.list, lastFrame);
    frame.start();
    pass = &frame;
}

void Renderer::endFrame()
{
    pass = nullptr;
    const std::vector<Batch>& batches = frame.list.inPaintingOrder();
    const size_t hidden = frame.list.countHidden(batches, frameSize);
    statistics = { frame.list.quads.size(), batches.size() - hidden };
    gl::Name::deleteAbandoned();
    if (rasterizing)
        painter->paint(frame.list, batches, { viewport, frameSize, SCREEN_COLOR }, hidden);
    // Comes after painting, which still needs the resources.
    frame.list.releaseResources();
}

void Renderer::upload(Texture& texture)
{
    if (rasterizing && frame.list.getNumber())
        texture.bind();
}

Image Renderer::capture(Size pixels)
{
    Image image = painter->read(nullptr, pixels);
    // A screen has nothing behind it, whatever blending has left in its alpha channel.
    for (uint8_t *pixel = image.getRow(0), *end = image.getRow(image.getHeight()); pixel != end; pixel += sizeof(Rgba))
        pixel[offsetof(Rgba, a)] = 255;
    image.setHasAlpha(false);
    return image;
}

void Renderer::drawWithMatrix(
    const Material& material, std::span<const Quad> quads, const Transform& nodeToWorld, float globalZ)
{
    if (!pass || quads.empty())
        return;
    // The matrix gets a state of its own, as these quads go into the list unmapped. The batch is
    // extended before its quads are added, the order that addQuad() keeps too.
    pushState().model = nodeToWorld;
    extendBatch(material, globalZ, static_cast<uint32_t>(quads.size()));
    pass->list.quads.insert(pass->list.quads.end(), quads.begin(), quads.end());
    popState();
}

std::optional<uint32_t> Renderer::getRepeatablePass() const
{
    return pass == &frame && lastFrame.getNumber() ? std::optional(lastFrame.getNumber()) : std::nullopt;
}

void Renderer::repeat(uint32_t firstQuad, uint32_t count)
{
    // The range must lie within the pass that getRepeatablePass() named. The present state is
    // passed along, so what is repeated comes under the clip and stencil of this frame.
    if (count > 0)
        frame.list.append(lastFrame, firstQuad, count, frame.state);
}

void Renderer::pushClip(const Rect& worldBox)
{
    if (!pass)
        return;
    std::optional<Rect>& clip = pushState().clip;
    // The new state is a copy of the outer one, so `clip` still holds the outer box here. An outer
    // box from x 0 to 100 and an inner one from 50 to 150 leave 50 to 100.
    clip = clip ? clip->intersection(worldBox) : worldBox;
}

void Renderer::popClip()
{
    if (pass)
        popState();
}

// The reference is good only until the next state is pushed, which may move the vector.
DrawState& Renderer::pushState()
{
    std::vector<DrawState>& states = pass->list.states;
    states.push_back(getState());
    pass->outerStates.push_back(std::exchange(pass->state, static_cast<uint32_t>(states.size() - 1)));
    return states.back();
}

void Renderer::popState()
{
    if (pass->outerStates.empty())
        return;
    pass->state = pass->outerStates.back();
    pass->outerStates.pop_back();
}

void Renderer::drawStenciled(float alphaThreshold, float globalZ, const std::function<void()>& drawStencil,
    const std::function<void()>& drawContent)
{
    // Inside another stencil's shape, the content simply becomes part of that shape. Without a
    // pass the callback still runs, but its drawing does nothing.
    if (!pass || isWritingStencil())
        return drawContent();

    std::optional<float> outerGlobalZ = pass->stencilGlobalZ;
    // The outermost stencil's z holds for everything inside. With a single z, ordering can't pull
    // the writing, the content and the undoing apart.
    pass->stencilGlobalZ = outerGlobalZ.value_or(globalZ);

    size_t firstBatch = pass->list.batches.size();
    DrawState& writing = pushState();
    writing.stencil = DrawState::Stencil::Raise;
    writing.alphaThreshold = alphaThreshold;
    drawStencil();
    popState();
    size_t endBatch = pass->list.batches.size();

    // At the outermost level the shape is written at 0, the content is drawn at 1 and
    // undoStencil() lowers at 1. A stencil within that content writes at 1 and draws its content
    // at 2.
    ++pushState().stencilLevel;
    drawContent();
    popState();

    undoStencil(firstBatch, endBatch);
    pass->stencilGlobalZ = outerGlobalZ;
}

// Draws the stencil once more to take it back: far fewer pixels than clearing the screen's stencil for each list row.
void Renderer::undoStencil(size_t firstBatch, size_t endBatch)
{
    DrawList& list = pass->list;
    for (size_t index = firstBatch; index < endBatch; ++index) {
        // The batch and its state are copied because both vectors grow below, which would leave
        // references dangling.
        Batch batch = list.batches[index];
        DrawState lowering = list.states[batch.state];
        lowering.stencil = DrawState::Stencil::Lower;
        ++lowering.stencilLevel;
        list.states.push_back(lowering);

        list.extendBatch(batch.material, batch.globalZ, static_cast<uint32_t>(list.states.size() - 1), batch.quadCount);
        for (uint32_t quad = 0; quad < batch.quadCount; ++quad)
            list.quads.push_back(list.quads[batch.firstQuad + quad]);
    }
}

void Renderer::drawInto(
    Texture& texture, Size designSize, std::optional<Rgba> clearColor, const std::function<void()>& drawContent)
{
    // The fresh pass keeps the outer clip and stencil from applying to the texture. Restoring the
    // outer pass afterwards lets a frame go on where it was.
    Pass own;
    own.start();
    Pass* outer = std::exchange(pass, &own);
    drawContent();
    pass = outer;

    const Rect viewport({}, texture.getContentSize());
    painter->paint(own.list, own.list.inPaintingOrder(), { viewport, designSize, clearColor, &texture });
}

Image Renderer::read(Texture& texture)
{
    return painter->read(&texture, texture.getContentSize());
}

}
