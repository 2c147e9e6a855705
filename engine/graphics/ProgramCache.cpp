/*
 * Keeps the shared shader programs in a map that has the default one from the start. find() lends
 * a bare pointer, which holds only while the map or someone else keeps a reference to that
 * program.
 */
#include "engine/graphics/ProgramCache.h"

namespace engine {

namespace {
// Texels are already multiplied by their alpha but the vertex colour isn't, so its rgb is
// multiplied here.
constexpr char TINTED_TEXTURE[] = R"(
uniform sampler2D u_texture;
varying lowp vec4 v_fragmentColor;
varying mediump vec2 v_texCoord;
void main() {
    gl_FragColor = texture2D(u_texture, v_texCoord) * vec4(v_fragmentColor.rgb * v_fragmentColor.a, v_fragmentColor.a);
}
)";
}

ProgramCache& ProgramCache::getInstance()
{
    static ProgramCache instance;
    return instance;
}

ProgramCache::ProgramCache()
{
    auto program = make<Program>();
    program->define(Program::VERTEX_TEXT, TINTED_TEXTURE, Program::Output::Premultiplied);
    add(DEFAULT_PROGRAM, program);
}

void ProgramCache::add(std::string_view name, Ref<Program> program)
{
    programs[std::string(name)] = std::move(program);
}

Program* ProgramCache::find(std::string_view name) const
{
    auto found = programs.find(name);
    return found == programs.end() ? nullptr : found->second.get();
}

}
