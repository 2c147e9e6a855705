/*
 * Draws batches of quads to the screen or into a texture, and reads pixels back. paint uploads all
 * quads at once, then walks the batches and changes state, program, texture and blending only
 * where they differ from what was last set. Those memories hold for one paint: forgetState clears
 * them before the batches, as other code may have used OpenGL in between.
 */
#include "engine/graphics/gl/Painter.h"

#include "engine/graphics/ProgramCache.h"
#include "engine/graphics/gl/LateContext.h"

#include <GLES2/gl2.h>

namespace engine::gl {

namespace {

constexpr uint32_t QUADS_PER_CALL = 65536 / 4; // as many as 16-bit indices reach
// Two triangles that share corners 1 and 2.
constexpr GLushort QUAD_INDICES[] = { 0, 1, 2, 3, 2, 1 };

// Only the discarding matters: pixels that remain change the stencil, while applyStencil keeps
// their colour from being written.
constexpr char STENCIL_SHAPE[] = R"(
uniform sampler2D u_texture;
uniform float u_threshold;
varying lowp vec4 v_fragmentColor;
varying mediump vec2 v_texCoord;
void main() {
    if (texture2D(u_texture, v_texCoord).a * v_fragmentColor.a <= u_threshold)
        discard;
    gl_FragColor = vec4(0.0);
}
)";

void setEnabled(GLenum capability, bool isEnabled)
{
    (isEnabled ? glEnable : glDisable)(capability);
}

// Rounds the edges, not the size, so that boxes which touch in points touch in pixels.
void setBox(void (*set)(GLint, GLint, GLsizei, GLsizei), const Rect& pixels)
{
    // Infinite and NaN edges become 0, as converting them to an integer is undefined. Boxes from 0
    // to 10.4 and from 10.4 to 20 both get the edge 10, so neither a gap nor an overlap appears.
    auto whole = [](float value) { return std::isfinite(value) ? static_cast<GLint>(std::lround(value)) : 0; };
    GLint left = whole(pixels.minX());
    GLint bottom = whole(pixels.minY());
    set(left, bottom, whole(pixels.maxX()) - left, whole(pixels.maxY()) - bottom);
}

Rect toPixels(const Rect& points, const Canvas& canvas)
{
    const Rect& viewport = canvas.viewport;
    // Scales and shifts: on a canvas 480 points wide with a viewport of 960 pixels at x = 100, the
    // point 10 lands at 10 * 2 + 100 = 120.
    Transform map{ viewport.size.width / canvas.size.width, 0, 0, viewport.size.height / canvas.size.height,
        viewport.origin.x, viewport.origin.y };
    return map.apply(points).intersection(viewport);
}

void applyStencil(const DrawState& state)
{
    constexpr GLenum OPERATIONS[] = { GL_KEEP, GL_INCR, GL_DECR }; // in the order of DrawState::Stencil
    bool paints = !state.isWritingStencil();
    glColorMask(paints, paints, paints, paints);
    // The test is also on while writing, since OpenGL doesn't change the stencil when it is off.
    setEnabled(GL_STENCIL_TEST, !paints || state.stencilLevel > 0);
    // Only pixels at exactly the current level pass. A shape written inside another is thus
    // counted only where the outer one is, which is what makes nesting work.
    glStencilFunc(GL_EQUAL, state.stencilLevel, 0xFF);
    glStencilOp(GL_KEEP, GL_KEEP, OPERATIONS[static_cast<int>(state.stencil)]);
}

const void* bufferOffset(size_t bytes)
{
    // While a buffer is bound, OpenGL takes these pointers as offsets in bytes into it.
    return reinterpret_cast<const void*>(bytes);
}

}

// Sends drawing and reading to a texture for as long as it lives; without a texture it changes nothing.
class Painter::Target {
public:
    Target(Painter& painter, Texture* texture)
        : isBound(texture)
    {
        openAwaitedContext();
        if (!texture)
            return;
        // The screen's framebuffer isn't 0 on every platform, so the one that is bound is
        // remembered for the destructor.
        glGetIntegerv(GL_FRAMEBUFFER_BINDING, &screen);
        painter.bindOffscreen(texture->getContentSize());
        attach(texture->bind());
    }

    ~Target()
    {
        if (!isBound)
            return;
        // Detached while the offscreen framebuffer is still bound, so that it doesn't hold on to
        // the texture afterwards.
        attach(0);
        glBindFramebuffer(GL_FRAMEBUFFER, screen);
    }

private:
    static void attach(GLuint texture)
    {
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    }

    bool isBound;
    GLint screen = 0;
};

// One framebuffer serves all textures; its stencil buffer is made anew only for another size.
void Painter::bindOffscreen(Size size)
{
    glBindFramebuffer(GL_FRAMEBUFFER, offscreen.get() ? offscreen.get() : offscreen.generate());
    // The new size is stored in any case. The second condition catches a new context, in which the
    // size may be the same but the stencil buffer is gone.
    if (std::exchange(offscreenSize, size) == size && offscreenStencil.get())
        return;
    glBindRenderbuffer(GL_RENDERBUFFER, offscreenStencil.generate());
    glRenderbufferStorage(
        GL_RENDERBUFFER, GL_STENCIL_INDEX8, static_cast<GLsizei>(size.width), static_cast<GLsizei>(size.height));
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_STENCIL_ATTACHMENT, GL_RENDERBUFFER, offscreenStencil.get());
}

Painter::Painter()
    : defaultProgram(ProgramCache::getInstance().find(ProgramCache::DEFAULT_PROGRAM))
    , stencilProgram(make<Program>())
{
    stencilProgram->define(Program::VERTEX_TEXT, STENCIL_SHAPE, Program::Output::Premultiplied);
}

void Painter::paint(const DrawList& list, std::span<const Batch> batches, const Canvas& canvas, size_t hidden)
{
    Target target(*this, canvas.texture);
    setBox(glViewport, canvas.viewport);
    clear(canvas);
    upload(list.quads);
    forgetState();

    const DrawState* state = nullptr;
    for (size_t index = 0; index < batches.size(); ++index) {
        const Batch& batch = batches[index];
        // Comparing addresses suffices, as batches refer to states by index into the same list.
        if (state != &list.states[batch.state]) {
            state = &list.states[batch.state];
            applyState(*state, canvas);
        }
        // The material comes first, so batches before `hidden` still have their programs and
        // textures made ready, though nothing of them is drawn.
        if (applyMaterial(batch.material, *state) && index >= hidden)
            drawQuads(batch.firstQuad, batch.quadCount);
    }
}

Image Painter::read(Texture* source, Size pixels)
{
    Target target(*this, source);
    Image image(static_cast<int>(pixels.width), static_cast<int>(pixels.height));
    glReadPixels(0, 0, image.getWidth(), image.getHeight(), GL_RGBA, GL_UNSIGNED_BYTE, image.getRow(0));
    // OpenGL delivers the bottom row first.
    image.flipVertically();
    return image;
}

void Painter::clear(const Canvas& canvas)
{
    // glClear obeys the clip and the colour mask, so what the last batch left of them must be
    // undone first.
    applyState(DrawState(), canvas);
    if (auto color = canvas.clearColor) {
        float alpha = color->a / 255.f;
        // The colour is multiplied by its alpha, to match premultiplied contents: white with alpha
        // 128 clears to about 0.5 in all four channels.
        glClearColor(color->r / 255.f * alpha, color->g / 255.f * alpha, color->b / 255.f * alpha, alpha);
    }
    glClear(GL_STENCIL_BUFFER_BIT | (canvas.clearColor ? GL_COLOR_BUFFER_BIT : 0));
}

void Painter::upload(const std::vector<Quad>& quads)
{
    // Empty at first and again after the context was lost. Both buffers are made together, so
    // checking one is enough.
    if (!vertexBuffer.get()) {
        std::vector<GLushort> indices(QUADS_PER_CALL * std::size(QUAD_INDICES));
        // Six indices a quad, four corners apart: index 7 belongs to quad 1 and becomes 1 * 4 + 1
        // = 5. The last quad ends at 16383 * 4 + 3 = 65535, the largest that 16 bits hold.
        for (size_t i = 0; i < indices.size(); ++i)
            indices[i] =
                static_cast<GLushort>(i / std::size(QUAD_INDICES) * 4 + QUAD_INDICES[i % std::size(QUAD_INDICES)]);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer.generate());
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, std::span(indices).size_bytes(), indices.data(), GL_STATIC_DRAW);
        vertexBuffer.generate();
    }
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer.get());
    glBufferData(GL_ARRAY_BUFFER, std::span(quads).size_bytes(), quads.data(), GL_STREAM_DRAW);
}

void Painter::forgetState()
{
    glActiveTexture(GL_TEXTURE0);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer.get());
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer.get());
    for (GLuint attribute : { Program::POSITION, Program::COLOR, Program::TEXTURE_POINT })
        glEnableVertexAttribArray(attribute);
    program = nullptr;
    texture = nullptr;
    blend.reset();
    firstAddressedQuad.reset();
}

void Painter::applyState(const DrawState& state, const Canvas& canvas)
{
    setEnabled(GL_SCISSOR_TEST, state.clip.has_value());
    if (state.clip)
        setBox(glScissor, toPixels(*state.clip, canvas));

    applyStencil(state);
    // The shader discards alpha up to and including the threshold. From 1 on that would discard
    // everything, so -1 is sent instead and the whole quad counts.
    if (state.isWritingStencil())
        stencilProgram->setUniform("u_threshold", state.alphaThreshold >= 1 ? -1.f : state.alphaThreshold);

    // Maps points from 0 to the canvas's size onto OpenGL's -1 to 1: x = width gives 2 - 1 = 1.
    matrix = Transform{ 2 / canvas.size.width, 0, 0, 2 / canvas.size.height, -1, -1 } * state.model;
    // Forces applyMaterial to call use again, which hands over the new matrix even when the
    // program stays the same.
    program = nullptr;
}

bool Painter::applyMaterial(const Material& material, const DrawState& state)
{
    Program* wantedProgram = material.program ? material.program : defaultProgram.get();
    if (state.isWritingStencil())
        wantedProgram = stencilProgram;
    // On failure `program` keeps its old value, so the batch is skipped and the next one that
    // wants this program tries again.
    if (wantedProgram != program && !wantedProgram->use(matrix))
        return false;
    program = wantedProgram;

    Texture* wantedTexture = material.texture ? material.texture : &Texture::white();
    if (std::exchange(texture, wantedTexture) != wantedTexture)
        texture->bind();
    applyBlend(material.blend, program->getOutput());
    return true;
}

void Painter::applyBlend(Blend wanted, Program::Output output)
{
    bool weighsByAlpha = wanted.source == BlendFactor::One || wanted.source == BlendFactor::SourceAlpha;
    // Whether colours still need weighting by alpha depends on the program and not on the
    // material: premultiplied output has it done already, and a second time would darken soft
    // edges.
    if (weighsByAlpha && wanted != Blend::OFF)
        wanted.source = output == Program::Output::Premultiplied ? BlendFactor::One : BlendFactor::SourceAlpha;
    // `blend` is empty after forgetState and so differs from any wanted value, which makes the
    // first batch set it.
    if (std::exchange(blend, wanted) == wanted)
        return;

    setEnabled(GL_BLEND, wanted != Blend::OFF);
    auto source = static_cast<GLenum>(wanted.source);
    auto destination = static_cast<GLenum>(wanted.destination);
    // Alpha itself isn't weighted by alpha: 0.5 drawn onto a transparent texture stays 0.5 instead
    // of becoming 0.25.
    glBlendFuncSeparate(source, destination, weighsByAlpha ? GL_ONE : source, destination);
}

// Splits the range where 16-bit indices end. Ten quads from 16380 are drawn as 4 and then, with
// the attributes moved on by 16384 quads, as 6.
void Painter::drawQuads(uint32_t first, uint32_t count)
{
    while (count > 0) {
        uint32_t skipped = first % QUADS_PER_CALL;
        // The attributes are set only when the block of 16384 quads changes, so batches within one
        // block differ just in their offset into the indices.
        if (std::exchange(firstAddressedQuad, first - skipped) != first - skipped) {
            auto field = [&](size_t offset) { return bufferOffset((first - skipped) * sizeof(Quad) + offset); };
            glVertexAttribPointer(
                Program::POSITION, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), field(offsetof(Vertex, position)));
            glVertexAttribPointer(
                Program::COLOR, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), field(offsetof(Vertex, color)));
            glVertexAttribPointer(
                Program::TEXTURE_POINT, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), field(offsetof(Vertex, texturePoint)));
        }

        uint32_t drawn = std::min(count, QUADS_PER_CALL - skipped);
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(drawn * std::size(QUAD_INDICES)), GL_UNSIGNED_SHORT,
            bufferOffset(skipped * sizeof(QUAD_INDICES)));
        first += drawn;
        count -= drawn;
    }
}

}
