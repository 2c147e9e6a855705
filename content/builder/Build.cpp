/*
 * Runs build steps and makes just those files whose recipe, a hash of what goes into them, differs
 * from the one in the step's ledger. runStep skips a step whose stamp is unchanged; otherwise the
 * step announces its files through write and make, claim turns the changed ones into jobs, and
 * runJobs writes them on several threads. The recipes collect the names of all steps of a run,
 * while before and after hold the ledger of the current step alone, so steps have to run one after
 * another.
 */
#include "content/builder/Build.h"

#include "engine/files/Files.h"

#include <fmt/core.h>
#include <sys/stat.h>

#include <algorithm>
#include <atomic>
#include <future>
#include <sstream>
#include <thread>

namespace content {

namespace {

constexpr uint64_t YIELDED = 1; // the recipe of a file that its step has left to an own one

uint64_t hashOf(std::string_view text)
{
    return std::hash<std::string_view>()(text);
}

// Calls `visit` for a file, or for every file below a folder, in no fixed order.
void forEachFile(const Path& root, const std::function<void(const Path&)>& visit)
{
    if (is_regular_file(root))
        visit(root);
    if (!is_directory(root))
        return;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(root)) {
        if (entry.is_regular_file())
            visit(entry.path());
    }
}

// Cheap, as it reads no content: a changed path, size or time of change gives another stamp.
uint64_t stampOfFile(const Path& path)
{
    struct stat status{};
    stat(path.c_str(), &status);
    const uint64_t facts[] = { hashOf(path.native()), static_cast<uint64_t>(status.st_size),
        static_cast<uint64_t>(status.st_mtim.tv_sec), static_cast<uint64_t>(status.st_mtim.tv_nsec) };
    return hashOf({ reinterpret_cast<const char*>(facts), sizeof facts });
}

}

Build::Build(Path sources, Path output)
    : sourceFolder(absolute(sources))
    , outputFolder(absolute(output))
{
    if (!is_directory(sourceFolder))
        throw std::runtime_error("there is no folder " + sourceFolder.string());
}

int Build::run(std::span<const Step> steps)
{
    // The order counts: the first step to claim a name makes the file, and a later one can only
    // yield.
    for (const Step& step : steps)
        runStep(step);
    return madeCount;
}

void Build::runStep(const Step& step)
{
    before = loadLedger(step);
    after = { stampOf(step), {} };
    const std::string files = pathOf("").string();
    // An entry holds while its file exists and its name is taken by an earlier step exactly if it
    // was yielded. Otherwise the stamp becomes 0, so that the step runs again.
    std::erase_if(before.recipes, [&](const auto& entry) {
        const bool isTaken = has(entry.first);
        const bool isOutdated = isTaken != (entry.second == YIELDED) || !engine::files::exists(files + entry.first);
        if (isOutdated)
            before.stamp = 0;
        return isOutdated;
    });
    if (before.stamp == after.stamp) {
        // A skipped step still takes its names, so that later steps see them. The yielded ones
        // stay with the step that made them, as merge doesn't replace entries.
        recipes.merge(before.recipes);
        return;
    }

    codeHash = hashOfCode(step);
    step.run(*this);
    for (const auto& [assetName, recipe] : before.recipes) {
        if (!has(assetName))
            std::filesystem::remove(pathOf(assetName));
    }

    // Should a job fail or the run be stopped, no file that may have been touched passes for what it was.
    for (const Job& job : jobs)
        before.recipes[job.assetName] = 0;
    // A stamp of 0 makes the next run go through the step again, even if nothing else changes.
    saveLedger(step, { 0, before.recipes });
    runJobs();
    saveLedger(step, after);
}

void Build::runJobs()
{
    std::atomic<size_t> next = 0;
    const auto work = [&] {
        for (size_t index = next++; index < jobs.size(); index = next++)
            writeFile(pathOf(jobs[index].assetName), jobs[index].produce());
    };
    std::vector<std::future<void>> workers;
    // hardware_concurrency may answer 0, so at least one core is counted: 3 jobs on 8 cores get 3
    // workers, and no jobs get none.
    while (workers.size() < std::min<size_t>(jobs.size(), std::max(1u, std::thread::hardware_concurrency())))
        workers.push_back(std::async(std::launch::async, work));
    // get throws what a job threw, so a failed run doesn't reach the final ledger.
    for (auto& worker : workers)
        worker.get();
    madeCount += static_cast<int>(jobs.size());
    jobs.clear();
}

uint64_t Build::stampOf(const Step& step) const
{
    // Starts at 1 so that a step without files differs from the 0 of an unfinished one. A sum
    // doesn't depend on the order in which the files are visited.
    uint64_t stamp = 1;
    for (const auto* names : { &step.code, &step.inputs }) {
        for (const std::string& name : *names)
            forEachFile(name == BUILT_FILES ? pathOf("") : sourceFolder / name,
                [&](const Path& file) { stamp += stampOfFile(file); });
    }
    return stamp;
}

// By content, because changing branches touches files that end up the same.
uint64_t Build::hashOfCode(const Step& step) const
{
    uint64_t hash = 0;
    for (const std::string& name : step.code)
        forEachFile(sourceFolder / name, [&](const Path& file) { hash += hashOf(readFile(file)); });
    return hash;
}

std::vector<Path> Build::findSources(const std::string& folder, std::string_view ending) const
{
    std::vector<Path> found;
    forEachFile(sourceFolder / folder, [&](const Path& file) {
        if (file.native().ends_with(ending))
            found.push_back(file);
    });
    std::ranges::sort(found, {}, [](const Path& file) { return std::string_view(file.native()); });
    return found;
}

void Build::write(const std::string& assetName, std::string bytes)
{
    const uint64_t recipe = hashOf(bytes);
    claim(assetName, recipe, [bytes = std::move(bytes)] { return bytes; });
}

// The recipe stands for the result without producing it, so it has to name all that the result
// depends on, apart from the step's code.
void Build::make(const std::string& assetName, std::string_view recipe, std::function<std::string()> produce)
{
    claim(assetName, hashOf(recipe) + codeHash, std::move(produce));
}

bool Build::isOwnFile(const std::string& assetName) const
{
    return is_regular_file(sourceFolder / OWN_FILES / assetName);
}

void Build::claim(const std::string& assetName, uint64_t recipe, std::function<std::string()> produce)
{
    if (assetName.empty() || assetName.starts_with('/') || assetName.find("../") != std::string::npos)
        throw std::runtime_error(fmt::format("\"{}\" is no asset name", assetName));
    // A free name is taken. One taken by an earlier step is yielded if it has an own file, and
    // fails otherwise; a second claim within the same step fails in both cases.
    const bool isTaken = !recipes.emplace(assetName, recipe).second;
    const bool yields = isTaken && isOwnFile(assetName);
    if (!after.recipes.emplace(assetName, yields ? YIELDED : recipe).second || (isTaken && !yields))
        throw std::runtime_error(assetName + " is made twice");
    if (yields)
        return;

    // With the recipe unchanged the file stays as it is, and produce isn't called.
    const auto last = before.recipes.find(assetName);
    if (last == before.recipes.end() || last->second != recipe)
        jobs.push_back({ assetName, std::move(produce) });
}

Build::Ledger Build::loadLedger(const Step& step) const
{
    Ledger ledger;
    std::istringstream text(engine::files::read(outputFolder / "ledgers" / step.name).value_or(""));
    text >> ledger.stamp;
    uint64_t recipe = 0;
    // The name is the rest of the line, so it may hold spaces.
    for (std::string assetName; std::getline(text >> recipe >> std::ws, assetName);)
        ledger.recipes.emplace_hint(ledger.recipes.end(), assetName, recipe);
    return ledger;
}

void Build::saveLedger(const Step& step, const Ledger& ledger) const
{
    std::string text = fmt::format("{}\n", ledger.stamp);
    for (const auto& [assetName, recipe] : ledger.recipes)
        text += fmt::format("{} {}\n", recipe, assetName);
    writeFile(outputFolder / "ledgers" / step.name, text);
}

std::string readFile(const Path& path)
{
    auto bytes = engine::files::read(absolute(path));
    if (!bytes)
        throw std::runtime_error("can't read " + path.string());
    return std::move(*bytes);
}

void writeFile(const Path& path, std::string_view bytes)
{
    if (!engine::files::write(path, bytes, engine::files::Sync::Later))
        throw std::runtime_error("can't write " + path.string());
}

}
