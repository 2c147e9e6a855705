/*
 * Turns the layout sources into JSON files. The first pass over all files gathers styles and
 * layouts, so a layout may use a style that stands after it or in another file. The second pass
 * builds each layout: its picture lines are painted first, then its tree of nodes is compiled and
 * written.
 */
#include "content/builder/Steps.h"
#include "content/builder/layouts/NodeCompiler.h"
#include "content/builder/source/Family.h"

namespace content {

namespace {

constexpr engine::Size DESIGN_SIZE{ 1136, 640 };

const std::map<std::string_view, const char*> LAYOUT_PATHS = {
#define ASSET(number, name, path) { #name, path },
#include "game/base/resources/Layout.def"
#undef ASSET
};

// A line "layout NAME ..." or "style NAME ...", cut after the name.
struct Definition {
    explicit Definition(const Line& line)
        : rest(line)
    {
        const std::vector<Word> words = line.getWords();
        if (words.size() < 2 || (words[0].value != "layout" && words[0].value != "style"))
            line.fail("expected layout or style, and a name");
        isStyle = words[0].value == "style";
        name = words[1].value;
        // The search starts behind the first word, so that the name "out" isn't found within
        // "layout". What is left keeps its leading blank, which buildLayout needs to join it to
        // the root's text.
        rest.text.erase(0, line.text.find(name, words[0].value.size()) + name.size());
    }

    bool isStyle;
    std::string name;
    Line rest;
};

std::string pathOfLayout(const std::string& name)
{
    if (name.ends_with(".json.txt"))
        return name;
    const auto found = LAYOUT_PATHS.find(name);
    if (found == LAYOUT_PATHS.end())
        throw std::runtime_error(name + " is neither a name of Resources::Layout nor a path that ends in .json.txt");
    return found->second;
}

void buildLayout(const Definition& layout, LayoutContext context)
{
    const std::string path = pathOfLayout(layout.name);
    // The context is a copy, so the folder holds for this layout only.
    context.folder = Path(path).parent_path();

    Line root{ layout.rest.place, "node 0 100%x100% 0,0" + layout.rest.text, {} };
    for (const Line& line : layout.rest.children) {
        // Pictures are painted before any node is compiled, so nodes above the line can use them
        // too.
        if (!line.text.starts_with("picture ")) {
            root.children.push_back(line);
            continue;
        }
        for (const Line& picture : expandFamilies({ line })) {
            const std::vector<Word> words = picture.getAllWords();
            // The first word is "picture" itself.
            picture.blame(
                [&] { context.painter.paintEntry(context.folder, { words.begin() + 1, words.end() }, picture); });
        }
    }
    const auto document = korvan::json::object({ { "root", NodeCompiler::compile(root, DESIGN_SIZE, context) } });
    context.build.write(path, korvan::json::dump(document));
}

}

void buildLayouts(Build& build)
{
    NodeLine::Styles styles;
    std::vector<Definition> layouts;
    for (const Path& file : build.findSources("layouts", ".txt")) {
        for (const Line& line : expandFamilies(readLines(file))) {
            const Definition definition(line);
            // emplace keeps the first style of a name, which the message can then point to.
            if (!definition.isStyle)
                layouts.push_back(definition);
            else if (const auto [first, isNew] = styles.emplace(definition.name, definition.rest); !isNew)
                line.fail("the style " + definition.name + " exists already, at " + first->second.place);
        }
    }

    Painter painter(build);
    for (const Definition& layout : layouts)
        layout.rest.blame([&] { buildLayout(layout, { build, painter, styles }); });
}

}
