#pragma once

#include "engine/base/Geometry.h"
#include "engine/graphics/gl/Name.h"
#include "engine/graphics/gl/Resource.h"

#include <map>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace engine {

// A shader program. It keeps its texts and uniforms, and builds itself again in place after the context was lost.
//
// Its texts may use the attributes a_position, a_color and a_texCoord (0, 1 and 2) and declare the uniforms
// `mat4 u_projection` and `sampler2D u_texture`. Texels come multiplied by their alpha, the vertex colour as the node
// has it. Floats of a fragment text are of medium precision unless it says otherwise.
class Program : public gl::Resource {
public:
    // Whether the fragment colour is already multiplied by its alpha. The renderer fits each blend to this.
    enum class Output : uint8_t { Straight, Premultiplied };
    enum Attribute { POSITION, COLOR, TEXTURE_POINT };
    using Uniform = std::variant<int, float, Point, std::vector<Point>>;

    // Hands on `varying lowp vec4 v_fragmentColor` and `varying mediump vec2 v_texCoord`.
    static const char* const VERTEX_TEXT;

    // Null, with the compiler's words in the log, when a text is wrong or a file is missing.
    static Ref<Program> create(std::string vertexText, std::string fragmentText, Output output = Output::Straight);
    static Ref<Program> createFromFiles(
        const std::string& vertexPath, const std::string& fragmentPath, Output output = Output::Straight);

    // Compiles and links at once. A program that fails draws nothing.
    bool build(std::string vertexText, std::string fragmentText, Output output = Output::Straight);

    // The same, but put off until something is drawn with it.
    void define(std::string vertexText, std::string fragmentText, Output output);

    void setUniform(const std::string& name, Uniform value);
    Output getOutput() const { return output; }

    // Makes this the current program. False when it can't be built.
    bool use(const Transform& modelViewProjection);

private:
    bool link();
    void sendUniforms();

    std::string vertexText;
    std::string fragmentText;
    Output output = Output::Straight;
    std::map<std::string, Uniform> uniforms;
    gl::Name name{ gl::Name::Kind::Program };
    int matrixLocation = -1;
    bool areUniformsSent = false;
    bool isBroken = false;
};

}
