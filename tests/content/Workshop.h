/*
 * Gives the content tests a small project of their own in a temporary folder, with sources on one
 * side and the builder's output on the other. A test writes sources, calls build(), run() or
 * fault(), and reads the result through built(), hosted() or json().
 */
#pragma once

#include "content/builder/Steps.h"
#include "desktop/Folders.h"
#include "game/base/Json.h"
#include "tests/support/TempFolder.h"

#include <algorithm>

// A source folder with the real palette and looks and nothing else, and the builder's output for it.
class Workshop {
public:
    Workshop()
    {
        create_directories(sources);
        // One is a file and the other a folder, which is copied only with the recursive option.
        for (const char* name : { "palette.txt", "looks" })
            copy(desktop::projectFolder() / "content" / name, sources / name, std::filesystem::copy_options::recursive);
        write("fonts.txt", "UI characters=\"ab\"\nnum01 characters=\"1\"");
    }

    void write(const std::string& name, const std::string& text) { content::writeFile(sources / name, text); }
    void remove(const std::string& name) { std::filesystem::remove(sources / name); }

    // Returns how many files were made.
    int build()
    {
        // Steps outside this list, such as host, have to be passed to run() by the test itself.
        // The chosen ones keep the order of getSteps().
        const std::set<std::string> wanted = { "files", "texts", "pictures", "fonts", "particles", "layouts",
            "animations", "sounds" };
        std::vector<content::Step> steps;
        std::ranges::copy_if(content::getSteps(), std::back_inserter(steps),
            [&](const auto& step) { return wanted.contains(step.name); });
        return run(steps);
    }

    // Each run gets a new Build, so whatever it knows about earlier runs must come from the
    // folders.
    int run(const std::vector<content::Step>& steps) { return content::Build(sources, output).run(steps); }

    // What the builder refuses the sources with, from the name of the file on.
    std::string fault()
    {
        try {
            build();
        } catch (const std::exception& error) {
            // Cuts off the temporary folder and the separator after it, so that
            // "<sources>/texts/a.txt:2: ..." becomes "texts/a.txt:2: ...". Other messages are
            // returned whole.
            const std::string message = error.what();
            return message.starts_with(sources.string()) ? message.substr(sources.string().size() + 1) : message;
        }
        return "none";
    }

    content::Path built(const std::string& assetName) const { return output / "files" / assetName; }
    content::Path hosted(const std::string& page) const { return output / "host" / page; }
    korvan::JsonPtr json(const std::string& assetName) const
    {
        return korvan::json::parse(content::readFile(built(assetName)));
    }

private:
    // Must stay above the two paths, which are initialised from it in the order of declaration.
    support::TempFolder folder;
    content::Path sources = content::Path(folder.path()) / "content";
    content::Path output = content::Path(folder.path()) / "out";
};
