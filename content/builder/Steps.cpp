#include "content/builder/Steps.h"

namespace content {

std::span<const Step> getSteps()
{
    // clang-format off
    static const Step STEPS[] = {
        // name        function          its code                          its inputs
        { "files",     copyPlainFiles,   {},                               { "files" } },
        { "texts",     buildTextTable,   { "builder/TextTable.cpp" },      { "texts" } },
        // The steps that make game files stand above this line.
        { "assets",    deliverAssets,    { "builder/assets" },             { BUILT_FILES, "package.txt" } },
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
