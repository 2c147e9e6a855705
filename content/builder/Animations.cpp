#include "content/builder/Steps.h"
#include "content/builder/drawing/Painter.h"
#include "content/builder/source/Family.h"
#include "engine/timeline/Parser.h"

#include <fmt/core.h>

namespace content {

namespace {

const std::map<std::string_view, const char*> ANIMATION_PATHS = {
#define ASSET(number, name, path) { #name, path },
#include "game/base/resources/QAV.def"
#undef ASSET
};

const std::set<std::string_view> COMPUTED_SETTINGS = { "x", "y", "scale", "scaleX", "scaleY", "rotation", "alpha" };
constexpr size_t OPAQUE_COLOR_LENGTH = 7;

// Writes the lines of a source as a ".qav" file: families written out, sums and palette colours worked out, and
// drawings made into pictures beside it.
class AnimationWriter {
public:
    AnimationWriter(Build& build, Painter& painter, const std::string& path)
        : build(build)
        , painter(painter)
        , folder(Path(path).parent_path())
    {
    }

    std::string write(const Line& source)
    {
        std::vector<Word> header = source.getWords();
        header.erase(header.begin());
        header.front().value = "timeline";
        addLine(header, source, 0);
        addChildren(source, 1);
        addLine({ { "", "end" } }, source, 0);
        try {
            engine::QAV::parse(text);
        } catch (const engine::QAV::ParseError& error) {
            Line{ places.at(std::min<size_t>(error.line, places.size()) - 1) }.fail(error.what());
        }
        return text;
    }

private:
    void addChildren(const Line& parent, int depth)
    {
        for (const Line& line : expandFamilies(parent.children)) {
            line.blame([&] { addLine(withPicture(line), line, depth); });
            addChildren(line, depth + 1);
        }
    }

    // "image 64x64 ... = drawing" becomes "image file.png ...".
    std::vector<Word> withPicture(const Line& line)
    {
        std::vector<Word> words = line.getWords();
        const Drawing drawing = takeDrawing(words);
        const bool isImage = words.size() >= 2 && words[0].value == "image";
        if (!isImage && !drawing.empty())
            line.fail("only \"image WIDTHxHEIGHT\" shows a drawing");
        if (!drawing.empty()) {
            const auto extent = painter.getPalette().numbers(words[1].value, { 0, 0 }, 'x');
            const PixelSize size{ static_cast<int>(extent[0]), static_cast<int>(extent[1]) };
            words[1].value = nameAfter(drawing, size) + ".png";
            if (!build.has(folder / words[1].value))
                painter.paint(folder / words[1].value, size, drawing, line);
        }
        if (isImage)
            painter.measure(folder / words[1].value);
        return words;
    }

    void addLine(const std::vector<Word>& words, const Line& source, int depth)
    {
        text.append(2 * depth, ' ');
        for (const Word& word : words)
            text += (word.key.empty() ? "" : word.key + "=") + valueOf(word) + " ";
        text.back() = '\n';
        places.push_back(source.place);
    }

    std::string valueOf(const Word& word) const
    {
        if (word.key == "color")
            return painter.getPalette().value(word.value).substr(0, OPAQUE_COLOR_LENGTH);
        const bool isTimeSum = word.isBare() && word.value.starts_with('(');
        return isTimeSum || COMPUTED_SETTINGS.contains(word.key) ? painter.getPalette().value(word.value) : word.value;
    }

    Build& build;
    Painter& painter;
    Path folder;
    std::string text;
    std::vector<std::string> places; // of the text's lines
};

std::string pathOfAnimation(const Line& line)
{
    const std::vector<Word> words = line.getWords();
    if (words.size() < 2 || words[0].value != "animation")
        line.fail("expected animation, and a name");
    const std::string& name = words[1].value;
    if (name.ends_with(".qav"))
        return name;
    if (!ANIMATION_PATHS.contains(name))
        line.fail(name + " is neither a name of Resources::QAV nor a path that ends in .qav");
    return ANIMATION_PATHS.at(name);
}

}

void buildAnimations(Build& build)
{
    Painter painter(build);
    for (const Path& file : build.findSources("animations", ".txt")) {
        for (const Line& line : expandFamilies(readLines(file))) {
            const std::string path = pathOfAnimation(line);
            line.blame([&] { build.write(path, AnimationWriter(build, painter, path).write(line)); });
        }
    }
}

}
