/*
 * Reads all stories and checks each row as it comes: the files it names must have a source, and
 * spoken text must fit its balloon. Text is measured with the engine's own font and layout, so the
 * result follows what the game would lay out.
 */
#include "content/builder/master/checkStories.h"

#include "content/builder/Build.h"
#include "content/builder/master/Stories.h"
#include "engine/text/FontCache.h"
#include "engine/text/TextLayout.h"
#include "game/base/Resources.h"
#include "game/master/row/JsonFields.h"
#include "game/screens/story/balloon/BalloonStyle.h"
#include "game/ui/widgets/LabelColor.h"

#include <fmt/format.h>

namespace content {

namespace json = korvan::json;
using namespace korvan::novel;

namespace {

struct Room {
    float width;
    int lines;
};

// What the pictures of content/pictures/story.txt hold.
Room roomOf(Balloon balloon)
{
    using enum Balloon;
    // These limits don't follow the pictures by themselves, so a picture that changes its room
    // needs a change here.
    switch (balloon) {
    case SHOUT:
    case BATTLE_SHOUT:
    case THOUGHT:
    case BATTLE_THOUGHT: return { 345, 3 };
    case BATTLE_SMALL: return { 436, 2 };
    case LIGHT_OVERLAY:
    case FULL_OVERLAY: return { 900, 10 };
    default: return { 400, 3 };
    }
}

void checkFit(engine::Font& font, Balloon balloon, const std::string& text)
{
    engine::TextLayout layout;
    layout.arrange(korvan::LabelColor(text).getRawString(), font, {});
    // The layout measures the font at its own size, so only the width has to be scaled, not the
    // number of lines. At a textScale of 0.8, 500 points become 400, which just fits a balloon of
    // 400.
    const float width = layout.size.width * korvan::BalloonStyle::of(balloon, Target::LEFT, 0).textScale;
    if (const Room room = roomOf(balloon); width > room.width || layout.lineCount > room.lines)
        throw std::runtime_error(fmt::format("this takes {} lines and {:.0f} points, but its balloon holds {} of {}",
            layout.lineCount, width, room.lines, room.width));
}

void checkFiles(const Build& build, const korvan::JsonPtr& row)
{
    for (const auto [key, value] : json::members(row.get())) {
        const std::string name(json::text(value));
        // Tells paths from prose by their form, in whatever field they stand: "a/b.png" is a file,
        // "and/or" has no extension, and a sentence has spaces.
        const bool isFile = name.find('/') != name.npos && name.find(' ') == name.npos && Path(name).has_extension();
        if (isFile && !build.has(name))
            throw std::runtime_error(fmt::format("no source makes the file \"{}\"", name));
    }
}

}

void checkStories(const Build& build)
{
    const std::string fontPath = build.pathOf(korvan::Resources::getPath(korvan::Resources::Font::Scenario));
    for (const Path& file : build.findSources("master/stories", ".txt")) {
        const auto font = engine::FontCache::getInstance().loadBitmapFont(std::filesystem::absolute(fontPath));
        readStories(file, [&](const korvan::JsonPtr& row) {
            checkFiles(build, row);
            const korvan::JsonFields fields(row);
            // Without a font nothing can be measured, so only the files are checked then.
            if (font && fields.text("type") == "speak")
                checkFit(*font, *fromWord<Balloon>(fields.text("balloon")), fields.text("value"));
        });
    }
}

}
