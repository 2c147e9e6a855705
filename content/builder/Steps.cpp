/*
 * Holds the table that decides which steps run, in what order and on what changes, and implements
 * the step that takes over ready-made files. The order matters: "assets" and "master" depend on
 * the built files, so a step that makes game files must stand before them. Pictures among the
 * ready-made files are checked as they are copied, so that an unusable one stops the build.
 */
#include "content/builder/Steps.h"

#include "engine/graphics/formats/CompressedImage.h"
#include "engine/graphics/formats/Jpeg.h"
#include "engine/graphics/formats/Png.h"

#include <fmt/format.h>

namespace content {

namespace {

// Judges by the bytes and not by the file's name: a compressed picture is read in full, and others
// are only measured. Whatever is neither compressed nor JPEG has to pass as PNG.
bool canBeShown(std::string_view picture)
{
    if (engine::isCompressed(picture))
        return engine::readCompressed(picture).has_value();
    return (engine::isJpeg(picture) ? engine::measureJpeg(picture) : engine::measurePng(picture)).has_value();
}

}

// The span points into a static array, so it stays valid after the call.
std::span<const Step> getSteps()
{
    // Shared by several steps as their code, so a change to one of these entries remakes the files
    // of all of them.
    static const std::vector<std::string> DRAWING = { "builder/drawing", "builder/source", "palette.txt" };
    static const std::vector<std::string> FONTS = { "builder/Fonts.cpp", "builder/drawing", "palette.txt" };
    static const std::vector<std::string> MASTER = { "builder/master", "builder/assets", "../game/master/schema",
        "../game/master/store", "../game/battle/stages/places", "../server/deployment.json" };

    // clang-format off
    static const Step STEPS[] = {
        // name        function          its code                          its inputs
        { "files",     copyOwnFiles,     {},                               { OWN_FILES } },
        { "texts",     buildTextTable,   { "builder/TextTable.cpp" },      { "texts" } },
        { "pictures",  buildPictures,    DRAWING,                          { "pictures", "looks" } },
        { "fonts",     buildFonts,       FONTS,                            { ".", "../game", "../server" } },
        { "particles", buildParticles,   DRAWING,                          { "particles", "looks", "builder/Particles.cpp" } },
        { "layouts",   buildLayouts,     DRAWING,                          { "layouts", "pictures", OWN_FILES, "looks", "fonts.txt", "builder/layouts" } },
        { "animations", buildAnimations, DRAWING,                          { "animations", "pictures", OWN_FILES, "looks", "builder/Animations.cpp" } },
        { "sounds",    buildSounds,      { "builder/sounds" },             { "sounds" } },
        { "host",      buildHostFiles,   { "builder/HostFiles.cpp" },      { "host", "page.html" } },
        // The steps that make game files stand above this line.
        { "assets",    deliverAssets,    { "builder/assets" },             { BUILT_FILES, "package.txt" } },
        { "master",    buildMasterArchive, MASTER,                         { BUILT_FILES, "package.txt", "host", "master", "../server/data" } },
    };
    // clang-format on
    return STEPS;
}

void copyOwnFiles(Build& build)
{
    for (const Path& file : build.findSources(OWN_FILES)) {
        std::string bytes = readFile(file);
        // Runs before the write, which gives the bytes away.
        if ((file.extension() == ".png" || file.extension() == ".jpg") && !canBeShown(bytes))
            throw std::runtime_error(
                fmt::format("{}: the game shows only PNG and JPEG pictures of at most {} x {} pixels", file.string(),
                    engine::Image::LONGEST_SIDE, engine::Image::LONGEST_SIDE));
        // The asset name is the path below the folder, so "files/ui/a.png" becomes "ui/a.png".
        build.write(file.lexically_relative(build.getSourceFolder() / OWN_FILES), std::move(bytes));
    }
}

}
