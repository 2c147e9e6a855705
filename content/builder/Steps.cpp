#include "content/builder/Steps.h"

namespace content {

std::span<const Step> getSteps()
{
    static const std::vector<std::string> DRAWING = { "builder/drawing", "builder/source", "palette.txt" };
    static const std::vector<std::string> FONTS = { "builder/Fonts.cpp", "builder/drawing", "palette.txt" };
    static const std::vector<std::string> MASTER = { "builder/master", "builder/assets", "../game/master/schema",
        "../game/master/store", "../game/battle/stages/places", "../server/deployment.json" };

    // clang-format off
    static const Step STEPS[] = {
        // name        function          its code                          its inputs
        { "files",     copyPlainFiles,   {},                               { "files" } },
        { "texts",     buildTextTable,   { "builder/TextTable.cpp" },      { "texts" } },
        { "pictures",  buildPictures,    DRAWING,                          { "pictures", "looks" } },
        { "fonts",     buildFonts,       FONTS,                            { ".", "../game", "../server" } },
        { "particles", buildParticles,   DRAWING,                          { "particles", "looks", "builder/Particles.cpp" } },
        { "layouts",   buildLayouts,     DRAWING,                          { "layouts", "pictures", "looks", "fonts.txt", "builder/layouts" } },
        { "animations", buildAnimations, DRAWING,                          { "animations", "pictures", "looks", "builder/Animations.cpp" } },
        { "sounds",    buildSounds,      { "builder/sounds" },             { "sounds" } },
        { "host",      buildHostFiles,   { "builder/HostFiles.cpp" },      { "host", "page.html" } },
        // The steps that make game files stand above this line.
        { "assets",    deliverAssets,    { "builder/assets" },             { BUILT_FILES, "package.txt" } },
        { "master",    buildMasterArchive, MASTER,                         { BUILT_FILES, "package.txt", "host", "master" } },
    };
    // clang-format on
    return STEPS;
}

void copyPlainFiles(Build& build)
{
    for (const Path& file : build.findSources("files"))
        build.write(file.lexically_relative(build.getSourceFolder() / "files"), readFile(file));
}

}
