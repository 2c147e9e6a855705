#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace content {

using Path = std::filesystem::path;
class Build;

// One kind of content. A step runs only when a file among its inputs, or its own code, has changed.
struct Step {
    std::string name;
    void (*run)(Build&);
    std::vector<std::string> code; // files and folders, from the source folder: a change remakes all its files
    std::vector<std::string> inputs; // likewise, or BUILT_FILES: a change remakes the files whose recipe differs
};

// The folder of game files that somebody has made elsewhere. One of them wins over what a step would make by its name.
inline const std::string OWN_FILES = "files";

// As an input: what the earlier steps have made.
inline const std::string BUILT_FILES = "<built files>";

// One run of the builder, as the steps see it. It remembers from run to run which step made which game file from
// what, so it makes only what has changed, and removes what no step names any more. Faults are thrown.
class Build {
public:
    Build(Path sourceFolder, Path outputFolder);

    // Runs the steps in order and returns how many files it has made.
    int run(std::span<const Step> steps);

    const Path& getSourceFolder() const { return sourceFolder; }
    const Path& getOutputFolder() const { return outputFolder; }

    // Where the game file of that asset name lies: OUT/files/<name>.
    Path pathOf(const std::string& assetName) const { return outputFolder / "files" / assetName; }

    // The source files in a folder and below whose names end so, sorted.
    std::vector<Path> findSources(const std::string& folder, std::string_view ending = "") const;

    // Whether an earlier step, or this one so far, has named that game file.
    bool has(const std::string& assetName) const { return recipes.contains(assetName); }

    // A game file that is cheap to make. It is left alone when it holds these bytes already.
    void write(const std::string& assetName, std::string bytes);

    // A game file that is costly to make. `recipe` is any text that changes when the file must; only then is
    // `produce` called: after the step has returned, on any thread.
    void make(const std::string& assetName, std::string_view recipe, std::function<std::string()> produce);

private:
    using Recipes = std::map<std::string, uint64_t>;

    // What a step's last good run left behind.
    struct Ledger {
        uint64_t stamp = 0;
        Recipes recipes;
    };

    struct Job {
        std::string assetName;
        std::function<std::string()> produce;
    };

    void runStep(const Step& step);
    void runJobs();
    uint64_t stampOf(const Step& step) const;
    uint64_t hashOfCode(const Step& step) const;
    bool isOwnFile(const std::string& assetName) const;
    void claim(const std::string& assetName, uint64_t recipe, std::function<std::string()> produce);
    Ledger loadLedger(const Step& step) const;
    void saveLedger(const Step& step, const Ledger& ledger) const;

    Path sourceFolder;
    Path outputFolder;
    Recipes recipes; // of all steps so far
    int madeCount = 0;

    // Of the running step.
    Ledger before;
    Ledger after;
    uint64_t codeHash = 0;
    std::vector<Job> jobs;
};

// A whole file. Both throw when they fail; writing makes the missing folders.
std::string readFile(const Path& path);
void writeFile(const Path& path, std::string_view bytes);

}
