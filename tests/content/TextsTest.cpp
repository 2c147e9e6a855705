/*
 * Searches the game's sources as plain text for calls with a literal key and looks each key up in
 * the built table of texts. The content has to be built first.
 */
#include "desktop/Folders.h"
#include "game/base/Json.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <sstream>

namespace fs = std::filesystem;

namespace {

std::string readText(const fs::path& file)
{
    // A file that can't be opened gives an empty string, not an error.
    std::ostringstream text;
    text << std::ifstream(file).rdbuf();
    return text.str();
}

}

// A key that the table lacks shows as an empty dialog.
TEST(Texts, HaveEveryKeyThatTheCodeNames)
{
    const auto texts = korvan::json::parse(readText(desktop::builtContentFolder() / "files/common/strings_list.json"));
    ASSERT_TRUE(texts);

    constexpr std::string_view CALL = "tableText(\"";
    size_t found = 0;
    for (const fs::path& source : fs::recursive_directory_iterator(desktop::projectFolder() / "game")) {
        if (source.extension() != ".cpp")
            continue;
        const std::string code = readText(source);
        for (size_t at = 0; (at = code.find(CALL, at)) != code.npos;) {
            // Moves from the start of the call to the first letter of the key, 11 characters on.
            // The next search starts from here, so it can't find the same call again.
            at += CALL.size();
            const size_t end = code.find('"', at);
            const std::string key = code.substr(at, end - at);
            // A bracket or comma right after the closing quote means that the literal is the whole
            // key. In tableText("shop_" + id) a space follows, and "shop_" alone needn't be in the
            // table.
            if (code[end + 1] != ')' && code[end + 1] != ',')
                continue; // only the beginning of one
            ++found;
            EXPECT_TRUE(json_object_get(texts.get(), key.c_str())) << source << " names " << key;
        }
    }
    // Without this, renaming the function would let the test pass with nothing found.
    EXPECT_GT(found, 100u);
}
