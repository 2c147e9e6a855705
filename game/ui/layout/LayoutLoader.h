#pragma once

#include "game/assets/AssetToken.h"
#include "game/base/Json.h"
#include "game/base/Resources.h"
#include "game/ui/layout/FontBaseSizes.h"
#include "game/ui/layout/LayoutLoaderNode.h"

#include <mutex>
#include <unordered_map>

namespace korvan {

// Builds node trees from layout files, each of which it reads and parses once.
//
//     auto root = LayoutLoader::getInstance()->loadFromJson(token, Resources::Layout::Modal01);
//     root->write(TITLE, title);
class LayoutLoader {
public:
    static LayoutLoader* getInstance();

    // A file that is missing, damaged or not granted gives an empty root. Never null.
    engine::Ref<LayoutLoaderNode> loadFromJson(const AssetToken& token, Resources::Layout layout);
    engine::Ref<LayoutLoaderNode> loadFromJson(const AssetToken& token, const std::string& path);

    // One node with its subtree. A class that nobody knows, or a picture that is missing, gives an empty node.
    engine::Ref<engine::Node> convertToNode(
        const AssetToken& token, const json_t* object, const std::string& directory, bool isRoot);

    // The parsed file at a local path, null when it is unusable. Shared: never change it. These two are for any thread.
    JsonPtr readJson(const std::string& localPath);
    void removeJsonCache(const std::string& localPath);

    // Names that begin with "common_" lie in "common/image/", others beside their layout.
    static std::string getFilePath(
        const AssetToken& token, std::string_view name, const std::string& directory, bool useAsset = true);
    static std::string getDirectoryPath(const std::string& path);
    static std::string getFileName(const std::string& path);

    // 1234567 gives "1,234,567".
    static std::string getFormatedNumber(long long number);
    // How long ago a time in epoch seconds was, by the game's clock.
    static std::string getTimestampAgo(long time);

    // After a master-data update, since a download may have replaced a font.
    void resetFontBaseSize() { fontBaseSizes.reset(); }

private:
    std::mutex mutex;
    std::unordered_map<std::string, JsonPtr> jsonCache;
    FontBaseSizes fontBaseSizes;
};

// Short for the loader's loadFromJson.
inline engine::Ref<LayoutLoaderNode> loadLayout(const AssetToken& token, Resources::Layout layout)
{
    return LayoutLoader::getInstance()->loadFromJson(token, layout);
}

// The layout that a node consists of. The node becomes as large.
LayoutLoaderNode* addLayout(engine::Node& node, const AssetToken& token, Resources::Layout layout, int z = 0);
// The layout of a whole screen, which stays centred on a wider display.
LayoutLoaderNode* addScreenLayout(engine::Node& screen, const AssetToken& token, Resources::Layout layout, int z = 0);

}
