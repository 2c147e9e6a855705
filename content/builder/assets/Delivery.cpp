// Lays the built files out the way they reach a device:
//   asset_master.bin      the list of all files, for the master-data archive
//   host/assets/<uuid>/   all files, as the content host serves them
//   package/preload/      the files that package.txt names, with their own list
//   package-full/preload/ a package with every file in it, for tests that want no downloads
#include "content/builder/Steps.h"
#include "content/builder/assets/Catalogue.h"
#include "content/builder/source/Line.h"
#include "game/assets/list/Reader.h"

namespace content {

namespace fs = std::filesystem;

namespace {

constexpr char LIST_NAME[] = "asset_master.bin";

// Makes `folder` hold exactly the listed files, as hard links. Links that are right already are left alone.
void mirror(const Build& build, const AssetList& list, const Path& folder)
{
    fs::create_directories(folder);
    std::vector<Path> unlisted;
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        if (entry.is_regular_file() && !list.files.contains(entry.path().lexically_relative(folder)))
            unlisted.push_back(entry.path());
    }
    for (const Path& file : unlisted)
        fs::remove(file);

    for (const auto& [name, info] : list.files) {
        const Path link = folder / name;
        if (std::error_code missing; fs::equivalent(build.pathOf(name), link, missing))
            continue;
        fs::remove(link);
        fs::create_directories(link.parent_path());
        fs::create_hard_link(build.pathOf(name), link);
    }
}

void fillPackage(const Build& build, const AssetList& list, const std::string& packageName)
{
    const Path preload = build.getOutputFolder() / packageName / "preload";
    mirror(build, list, preload / "files");
    writeFile(preload / LIST_NAME, list.toBytes());
}

// The host keeps the newest version only. The last one's folder becomes its folder, since most links stay.
void fillHost(const Build& build, const AssetList& list, const std::string& uuid)
{
    const Path versions = build.getOutputFolder() / "host/assets";
    fs::create_directories(versions);
    if (!fs::exists(versions / uuid) && !fs::is_empty(versions))
        fs::rename(Path(*fs::directory_iterator(versions)), versions / uuid);
    mirror(build, list, versions / uuid);
}

std::vector<std::string> readPackagePatterns(const Build& build)
{
    std::vector<std::string> patterns;
    for (const Line& line : readLines(build.getSourceFolder() / "package.txt")) {
        for (const Word& word : line.getWords())
            patterns.push_back(word.value);
    }
    return patterns;
}

}

void deliverAssets(Build& build)
{
    const Path files = build.getOutputFolder() / "files";
    fs::create_directories(files);
    const AssetList list = catalogue(files);
    const std::string bytes = list.toBytes();
    const auto reader = autoasset::Reader::fromBytes(bytes);
    if (!reader)
        throw std::runtime_error("a built file has a name that no asset list may hold");

    writeFile(build.getOutputFolder() / LIST_NAME, bytes);
    fillHost(build, list, reader->getUUID());
    fillPackage(build, selectFiles(list, readPackagePatterns(build)), "package");
    fillPackage(build, list, "package-full");
}

}
