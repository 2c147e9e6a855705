/*
 * Turns a pair of shader texts into a GL program and makes it current with its matrix and
 * uniforms. build() and define() store the texts, link() makes the GL object from them, and use()
 * links first whenever there is no GL name. Uniform values are kept here and sent from use(),
 * because glUniform calls act on the current program.
 */
#include "engine/graphics/Program.h"

#include "engine/base/Log.h"
#include "engine/files/Files.h"
#include "engine/graphics/gl/LateContext.h"

#include <GLES2/gl2.h>

namespace engine {

const char* const Program::VERTEX_TEXT = R"(
uniform mat4 u_projection;
attribute vec4 a_position;
attribute vec4 a_color;
attribute vec2 a_texCoord;
varying lowp vec4 v_fragmentColor;
varying mediump vec2 v_texCoord;

void main()
{
    gl_Position = u_projection * a_position;
    v_fragmentColor = a_color;
    v_texCoord = a_texCoord;
}
)";

namespace {

constexpr GLsizei LONGEST_COMPLAINT = 512;

bool attachShader(GLuint program, GLenum stage, const std::string& text)
{
    // GLSL ES gives floats in fragment shaders no default precision, so a text that uses plain
    // floats wouldn't compile without this line. A precision statement in the text itself comes
    // later and wins.
    const char* parts[] = { stage == GL_FRAGMENT_SHADER ? "precision mediump float;\n" : "", text.c_str() };
    GLuint shader = glCreateShader(stage);
    glShaderSource(shader, std::size(parts), parts, nullptr);
    glCompileShader(shader);

    GLint isCompiled = GL_FALSE;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isCompiled);
    if (isCompiled) {
        glAttachShader(program, shader);
    } else {
        char complaint[LONGEST_COMPLAINT] = "";
        glGetShaderInfoLog(shader, LONGEST_COMPLAINT, nullptr, complaint);
        logError("A shader doesn't compile: {}", complaint);
    }
    // An attached shader is only marked for deletion and lives until its program lets go of it;
    // one that failed goes at once.
    glDeleteShader(shader);
    return isCompiled;
}

bool linkShaders(GLuint program)
{
    // Bindings take effect at the next link, so they must come before it. A text that lacks one of
    // these attributes still links.
    glBindAttribLocation(program, Program::POSITION, "a_position");
    glBindAttribLocation(program, Program::COLOR, "a_color");
    glBindAttribLocation(program, Program::TEXTURE_POINT, "a_texCoord");
    glLinkProgram(program);

    GLint isLinked = GL_FALSE;
    glGetProgramiv(program, GL_LINK_STATUS, &isLinked);
    if (!isLinked) {
        char complaint[LONGEST_COMPLAINT] = "";
        glGetProgramInfoLog(program, LONGEST_COMPLAINT, nullptr, complaint);
        logError("A shader program doesn't link: {}", complaint);
    }
    return isLinked;
}

// std::visit picks the overload by the type that the value holds, so that type must match the
// uniform's declaration: an int for a sampler, for instance.
struct UniformSender {
    GLint location;

    void operator()(int number) const { glUniform1i(location, number); }
    void operator()(float number) const { glUniform1f(location, number); }
    void operator()(Point point) const { glUniform2f(location, point.x, point.y); }
    void operator()(const std::vector<Point>& points) const
    {
        // The count is in points, not floats: three points are sent as six floats. The cast relies
        // on a Point being just x and y, tightly packed.
        glUniform2fv(location, static_cast<GLsizei>(points.size()), reinterpret_cast<const float*>(points.data()));
    }
};

}

Ref<Program> Program::create(std::string vertexText, std::string fragmentText, Output output)
{
    auto program = make<Program>();
    if (!program->build(std::move(vertexText), std::move(fragmentText), output))
        return nullptr;
    return program;
}

Ref<Program> Program::createFromFiles(const std::string& vertexPath, const std::string& fragmentPath, Output output)
{
    auto vertexFile = files::read(vertexPath);
    auto fragmentFile = files::read(fragmentPath);
    if (!vertexFile || !fragmentFile) {
        // When both files are missing, the vertex path is the one named.
        logWarning("The shader \"{}\" is missing", vertexFile ? fragmentPath : vertexPath);
        return nullptr;
    }
    return create(std::move(*vertexFile), std::move(*fragmentFile), output);
}

// While a context is awaited, true means only that the texts are stored; a mistake in them then
// shows at the first use().
bool Program::build(std::string newVertexText, std::string newFragmentText, Output newOutput)
{
    define(std::move(newVertexText), std::move(newFragmentText), newOutput);
    return gl::isContextAwaited() || link();
}

void Program::define(std::string newVertexText, std::string newFragmentText, Output newOutput)
{
    name.reset();
    isBroken = false;
    vertexText = std::move(newVertexText);
    fragmentText = std::move(newFragmentText);
    output = newOutput;
}

bool Program::link()
{
    GLuint program = name.generate();
    // Stops at the first step that fails. The name stays set, so later calls of use() give up on
    // isBroken instead of compiling again.
    isBroken = !attachShader(program, GL_VERTEX_SHADER, vertexText)
        || !attachShader(program, GL_FRAGMENT_SHADER, fragmentText) || !linkShaders(program);
    if (isBroken)
        return false;

    // Each link may place uniforms elsewhere and sets their values to zero, so the location is
    // asked for anew and the stored values count as unsent.
    matrixLocation = glGetUniformLocation(program, "u_projection");
    areUniformsSent = false;
    return true;
}

void Program::setUniform(const std::string& uniformName, Uniform value)
{
    uniforms.insert_or_assign(uniformName, std::move(value));
    areUniformsSent = false;
}

bool Program::use(const Transform& map)
{
    if (!name.get())
        link();
    if (isBroken)
        return false;

    glUseProgram(name.get());
    // Written column by column, as GL reads it, so tx and ty stand in the last column. A mere
    // shift by (5, 7) gives 1, 0, 0, 0, then 0, 1, 0, 0, then 0, 0, 1, 0, then 5, 7, 0, 1.
    const float matrix[] = { map.a, map.b, 0, 0, map.c, map.d, 0, 0, 0, 0, 1, 0, map.tx, map.ty, 0, 1 };
    glUniformMatrix4fv(matrixLocation, 1, GL_FALSE, matrix);
    if (!std::exchange(areUniformsSent, true))
        sendUniforms();
    return true;
}

void Program::sendUniforms()
{
    // A name that the program doesn't use has location -1, which glUniform calls ignore.
    for (const auto& [uniformName, value] : uniforms)
        std::visit(UniformSender{ glGetUniformLocation(name.get(), uniformName.c_str()) }, value);
}

}
