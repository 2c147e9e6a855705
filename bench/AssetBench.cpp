/*
 * Times the asset system in two measurements: loading a list and resolving names from it, and
 * downloading many small files against the curl command. Both number their files and turn the
 * number into a name through nameOf, and both bring an AutoAsset to its starting state through
 * setUp. Resolving uses the token of a request that covers all the names, so that request has to
 * come before the lookups. The downloads take turns, each into a folder of its own, and the
 * fastest of each side is compared.
 */
#include "bench/Comparison.h"

#include "content/builder/assets/AssetList.h"
#include "engine/files/Files.h"
#include "game/assets/AutoAsset.h"
#include "game/assets/download/AutoAssetFileDownloader.h"
#include "tests/support/LocalServer.h"
#include "tests/support/Pump.h"
#include "tests/support/TempFolder.h"

#include <fmt/core.h>

#include <random>

using namespace autoasset;

namespace {

constexpr int FILE_COUNT = 50'000;

// A hundred files share a folder: number 1234 gives "unit/image/012/unit_01234_thumbnail.png".
std::string nameOf(int number)
{
    return fmt::format("unit/image/{:03}/unit_{:05}_thumbnail.png", number / 100, number);
}

// An asset system that has these two lists, and nothing downloaded yet.
void setUp(AutoAsset& assets, const content::AssetList& packaged, const content::AssetList& current,
    const support::TempFolder& device)
{
    assets.setPreloadPath("preload/files/");
    assets.setStoragePath(device.path("files/"));
    assets.addEnvironment("def");
    assets.loadMasterFromBytes(packaged.toBytes(), AutoAsset::MASTER_PRELOAD);
    assets.loadMasterFromBytes(current.toBytes(), AutoAsset::MASTER_CURRENT);
    assets.prepareLocalState(device.path("localstate.bin"));
}

korvan::AssetNames namesIn(const content::AssetList& list)
{
    korvan::AssetNames names;
    for (const auto& [name, info] : list.files)
        names.insert(name);
    return names;
}

// Names drawn by chance, again and again, as screens ask for them.
double timeResolving(const AutoAsset& assets, const korvan::AssetToken& token)
{
    // The fixed seed draws the same names in every run, so that runs can be compared.
    std::mt19937 random(1);
    std::vector<std::string> asked(FILE_COUNT);
    // The names are built before the clock starts, so formatting isn't timed. Drawing may pick one
    // name twice and leave out another.
    std::ranges::generate(asked, [&] { return nameOf(random() % FILE_COUNT); });
    const double seconds = bench::fastestOf(10, [&] {
        for (const std::string& name : asked)
            benchmark::DoNotOptimize(assets.getAssetPath(token, name));
    });
    // A pass of 10 ms, for instance, is 200 ns for each name.
    return seconds / FILE_COUNT;
}

// The worst case: each round begins with nothing in the processor's caches, and asks for every name once, in an order
// that no prefetcher can guess. The median round counts.
double timeResolvingCold(const AutoAsset& assets, const korvan::AssetToken& token)
{
    std::vector<std::string> names;
    std::vector<int> order;
    for (int number = 0; number < FILE_COUNT; ++number) {
        names.push_back(nameOf(number));
        order.push_back(number);
    }

    std::mt19937 random(1);
    // 128 << 20 is 134,217,728 bytes. Writing to all of them before each round pushes the last
    // round's data out of the caches.
    std::vector<char> moreThanTheCachesHold(128 << 20);
    std::array<double, 9> rounds;
    for (double& seconds : rounds) {
        // Only the numbers are shuffled, not the strings, so each lookup also has to fetch the
        // asked name from a distant place in memory.
        std::ranges::shuffle(order, random);
        for (char& byte : moreThanTheCachesHold)
            ++byte;
        benchmark::DoNotOptimize(moreThanTheCachesHold.data());
        seconds = bench::timeOf([&] {
            for (int number : order)
                benchmark::DoNotOptimize(assets.getAssetPath(token, names[number]));
        });
    }
    std::ranges::sort(rounds);
    // Of nine sorted rounds, index 4 is the middle one, which a few disturbed rounds can't move.
    return rounds[rounds.size() / 2] / FILE_COUNT;
}

double timeOurDownload(const content::AssetList& list, const std::string& urlPrefix)
{
    support::TempFolder device;
    AutoAsset assets;
    korvan::AutoAssetFileDownloader downloader;
    // The packaged list is empty and the folder new, so every file of the list has to be
    // downloaded.
    setUp(assets, {}, list, device);
    downloader.start();
    assets.setUrlPrefix(urlPrefix);
    // The same limit as --parallel-max in the curl command; change both together or the comparison
    // is uneven.
    assets.setConcurrentDownload(6);
    assets.setBeginFileDownloadCallback(std::bind_front(&korvan::AutoAssetFileDownloader::download, &downloader));

    // Empty until the completion callback has run, which is what ends the loop below; then it
    // holds whether the request succeeded.
    std::optional<bool> result;
    const double seconds = bench::timeOf([&] {
        assets.requestAssets(
            namesIn(list), Dispatcher::PRIORITY_SCREEN, nullptr, {}, [&](bool success, auto) { result = success; });
        while (!result) {
            support::pump();
            std::this_thread::yield();
        }
    });
    if (!*result)
        throw std::runtime_error("the download failed");
    return seconds;
}

double timeCurlCommand(const content::AssetList& list, const std::string& urlPrefix)
{
    support::TempFolder device;
    std::string transfers;
    // Each file adds a pair of lines, its url and its output. The config is written before the
    // clock starts, but starting the process is timed.
    for (const auto& [name, info] : list.files)
        transfers += fmt::format("url = \"{}{}\"\noutput = \"{}\"\n", urlPrefix, name, device.path("files/" + name));
    const std::string command = "curl --silent --no-progress-meter --fail --create-dirs --parallel "
                                "--parallel-immediate --parallel-max 6 --config "
        + device.write("transfers", transfers);
    return bench::timeOf([&] {
        if (std::system(command.c_str()) != 0)
            throw std::runtime_error("curl failed");
    });
}

}

MEASUREMENT(assetList)
{
    content::AssetList list;
    for (int number = 0; number < FILE_COUNT; ++number) {
        list.add(nameOf(number), nameOf(number));
        // The highest number here is 49,990 and below it's 49,995, so number + 2 still names a
        // file of the list.
        if (number % 10 == 0)
            list.related[nameOf(number)] = { nameOf(number + 1), nameOf(number + 2) };
        if (number % 10 == 5)
            list.variants[nameOf(number)] = { { "pvr", nameOf(number + 1) }, { "def", nameOf(number + 2) } };
    }
    support::TempFolder device;
    AutoAsset assets;
    const std::string path = device.write("asset_master.bin", list.toBytes());
    const double loading = bench::fastestOf(10, [&] { assets.loadMaster(path, AutoAsset::MASTER_NEW); });
    bench::limit("Loading an asset list of 50,000 files", loading, 20e-3);

    // Half of the files are packaged, and half count as downloaded.
    content::AssetList packaged = list;
    // Takes out the even numbers, so the packaged list keeps the odd ones.
    for (int number = 0; number < FILE_COUNT; number += 2)
        packaged.files.erase(nameOf(number));
    setUp(assets, packaged, list, device);
    // Reports success at once without writing a file, so no transfer or disk work is involved.
    assets.setBeginFileDownloadCallback([](auto&, auto&, auto, auto done) { done(true); });
    // Ahead of need, nobody looks whether the downloaded ones are there.
    assets.requestAssets(namesIn(list), Dispatcher::PRIORITY_PRELOAD);
    const auto token = assets.requestAssets(namesIn(list), Dispatcher::PRIORITY_PRELOAD);
    bench::limit("Resolving one of 50,000 asset names", timeResolving(assets, token), 1e-6);
    bench::limit("Resolving one of 50,000 asset names, from a cold cache", timeResolvingCold(assets, token), 1e-6);
}

MEASUREMENT(assetDownload)
{
    support::TempFolder host;
    content::AssetList list;
    for (int number = 0; number < 2000; ++number) {
        // Sizes run from 2,000 to 3,999 bytes, about 6 MB in all, and no two files have the same
        // content.
        const std::string bytes(2000 + number, 'x');
        list.add(nameOf(number), bytes);
        engine::files::write(host.path("assets/" + nameOf(number)), bytes, engine::files::Sync::Later);
    }
    support::LocalServer server;
    server.serveFolder(host.path());

    double ours = 1e9;
    double curl = 1e9;
    for (int round = 0; round < 5; ++round) {
        ours = std::min(ours, timeOurDownload(list, server.contentUrl("assets/")));
        curl = std::min(curl, timeCurlCommand(list, server.contentUrl("assets/")));
    }
    bench::compare("Downloading 2,000 small files", ours, "curl command", curl, 1.2);
}
