#pragma once

#include "content/builder/assets/AssetList.h"
#include "engine/files/Files.h"
#include "game/assets/AssetDelivery.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/AutoAsset.h"
#include "game/assets/list/Reader.h"
#include "tests/support/Device.h"
#include "tests/support/LocalServer.h"
#include "tests/support/Pump.h"

#include <gmock/gmock.h>

// An application package, a content host and a device, for tests of the whole road from a name to a file.
class AssetWorld : public testing::Test {
protected:
    using Files = std::map<std::string, std::string>; // name to bytes
    using Priority = autoasset::Dispatcher::Priority;

    AssetWorld()
    {
        server.serveFolder(host.path());
        pack({});
    }

    void pack(const Files& files) { package.write("preload/asset_master.bin", lay(files, package, "preload/files/")); }

    // Puts a version on the host, and returns its list. `links` may hold related files, variants and locks.
    std::string publish(const Files& files, const std::function<void(content::AssetList&)>& links = {})
    {
        content::AssetList list = listOf(files);
        if (links)
            links(list);
        const std::string bytes = list.toBytes();
        lay(files, host, "assets/" + autoasset::Reader::fromBytes(bytes)->getUUID() + "/");
        return bytes;
    }

    void launch()
    {
        device.emplace(deviceFolder);
        engine::files::setPackageFolder(package.path());
        ASSERT_TRUE(korvan::AssetDelivery::start("pvr"));
    }

    // What the start-up flow does with the list of a master-data update.
    static bool update(const std::string& list)
    {
        return engine::files::write(korvan::AssetFileUtils::getNewDefinitionPath(), list)
            && korvan::AssetDelivery::adoptNewList() && korvan::AssetDelivery::loadDownloadedLists();
    }

    static autoasset::AutoAsset& assets() { return *autoasset::AutoAsset::getInstance(); }

    // The token of a request, at once or after its downloads; null when they fail.
    static korvan::AssetToken obtain(const korvan::AssetNames& names, std::function<void(float)> onProgress = {})
    {
        std::optional<korvan::AssetToken> answer;
        const auto onDone = [&](bool, korvan::AssetToken token) { answer = token; };
        if (auto token = assets().requestAssets(names, Priority::PRIORITY_SCREEN, nullptr, onProgress, onDone))
            return token;
        EXPECT_TRUE(support::pumpUntil([&] { return answer.has_value(); }));
        return answer.value_or(nullptr);
    }

    static std::string read(const korvan::AssetToken& token, const std::string& name)
    {
        return engine::files::read(assets().getAssetPath(token, name)).value_or("<unreadable>");
    }

    // The names that the host was asked for since the last call, in order.
    std::vector<std::string> fetched()
    {
        std::vector<std::string> names;
        for (const auto arrivals = server.arrivals("assets/*"); seenArrivals < arrivals.size(); ++seenArrivals)
            names.push_back(std::filesystem::path(arrivals[seenArrivals].path).filename());
        return names;
    }

    support::TempFolder package;
    support::TempFolder host;
    support::TempFolder deviceFolder;
    support::LocalServer server;
    std::optional<support::Device> device;

private:
    static content::AssetList listOf(const Files& files)
    {
        content::AssetList list;
        for (const auto& [name, bytes] : files)
            list.add(name, bytes);
        return list;
    }

    static std::string lay(const Files& files, const support::TempFolder& root, const std::string& folder)
    {
        for (const auto& [name, bytes] : files)
            engine::files::write(root.path(folder + name), bytes, engine::files::Sync::Later);
        return listOf(files).toBytes();
    }

    size_t seenArrivals = 0;
};
