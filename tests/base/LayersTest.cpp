#include "desktop/Folders.h"

#include <fstream>

namespace {

namespace fs = std::filesystem;

struct Layer {
    std::string_view folder;
    int height;
};

// A file may include what stands as high as itself, or lower. docs/architecture.md has the picture.
constexpr Layer LAYERS[] = {
    { "engine/", 0 },
    { "game/base/", 1 },
    { "game/Openers.h", 2 },
    { "game/net/", 2 },
    { "game/userdata/", 2 },
    { "game/master/", 2 },
    { "game/assets/", 2 },
    { "game/platform/", 2 },
    { "game/ui/", 3 },
    { "game/app/", 3 },
    { "game/title/", 4 },
    { "game/screens/", 4 },
    { "game/Openers.cpp", 5 },
    { "desktop/", 6 },
    { "server/", 6 },
    { "content/", 6 },
    { "tests/", 7 },
    { "bench/", 7 },
};

// Of the project's own files; others, such as generated headers, have none.
std::optional<int> heightOf(std::string_view path)
{
    auto* layer = std::ranges::find_if(LAYERS, [path](const Layer& each) { return path.starts_with(each.folder); });
    return layer == std::end(LAYERS) ? std::nullopt : std::optional(layer->height);
}

std::vector<std::string> includesOf(const fs::path& source)
{
    constexpr std::string_view START = "#include \"";
    std::vector<std::string> included;
    std::ifstream lines(source);
    for (std::string line; std::getline(lines, line);) {
        if (line.starts_with(START))
            included.push_back(line.substr(START.size(), line.rfind('"') - START.size()));
    }
    return included;
}

}

TEST(Layers, NeverIncludeWhatStandsAboveThem)
{
    const fs::path project = desktop::projectFolder();
    for (const char* folder : { "engine", "game", "desktop", "server", "content" }) {
        for (const fs::path& source : fs::recursive_directory_iterator(project / folder)) {
            if (source.extension() != ".h" && source.extension() != ".cpp")
                continue;

            const std::string name = source.lexically_relative(project);
            ASSERT_TRUE(heightOf(name)) << name << " needs a place in LAYERS";
            for (const std::string& included : includesOf(source))
                EXPECT_LE(heightOf(included), heightOf(name)) << name << " includes " << included;
        }
    }
}
