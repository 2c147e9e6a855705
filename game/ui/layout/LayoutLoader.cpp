/*
 * Loads a layout in two steps: readJson gives the parsed file from a cache, and convertToNode
 * walks it, making a node for each object and then its children. Converters come back here for
 * picture paths and inset files, and share the loader's font sizes. The cache has a lock but the
 * font sizes don't, so trees have to be built on one thread at a time.
 */
#include "game/ui/layout/LayoutLoader.h"

#include "engine/files/UnusableFiles.h"
#include "game/assets/AutoAsset.h"
#include "game/base/NumberUtil.h"
#include "game/ui/layout/Converters.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/storage/LocalStorage.h"

namespace korvan {

using namespace engine;

LayoutLoader* LayoutLoader::getInstance()
{
    static auto* loader = new LayoutLoader;
    return loader;
}

Ref<LayoutLoaderNode> LayoutLoader::loadFromJson(const AssetToken& token, Resources::Layout layout)
{
    return loadFromJson(token, Resources::getPath(layout));
}

Ref<LayoutLoaderNode> LayoutLoader::loadFromJson(const AssetToken& token, const std::string& path)
{
    // The tree has to outlive the conversion, which works on plain pointers into it. The lock is
    // free again by then, as it must be: converters call readJson themselves, and the mutex isn't
    // recursive.
    JsonPtr tree = readJson(autoasset::AutoAsset::getInstance()->getAssetPath(token, path));
    Ref<Node> root = convertToNode(token, json_object_get(tree.get(), "root"), getDirectoryPath(path), true);
    if (auto* layout = dynamic_cast<LayoutLoaderNode*>(root.get()))
        return layout;
    return LayoutLoaderNode::create();
}

Ref<Node> LayoutLoader::convertToNode(
    const AssetToken& token, const json_t* object, const std::string& directory, bool isRoot)
{
    LayoutObject source{ object };
    Ref<Node> node = convert(source, { token, directory, fontBaseSizes, isRoot });
    node->setTag(source.integer("tag"));
    node->setLocalZOrder(source.integer("z"));
    // Added to the node's position, not put in its place, because a label converter may already
    // have shifted the node.
    if (auto position = source.point("position"))
        node->setPosition(node->getPosition() + *position);
    LayoutObject anchor = source["anchor_point"];
    node->setAnchorPoint({ anchor.number("x").value_or(0), anchor.number("y").value_or(0) });

    for (json_t* child : json::items(json_object_get(object, "childs")))
        node->addChild(convertToNode(token, child, directory, false));
    return node;
}

JsonPtr LayoutLoader::readJson(const std::string& localPath)
{
    std::lock_guard lock(mutex);
    // The entry is made before reading, so an unusable file stays cached as null and is reported
    // once, until removeJsonCache drops it. An empty path gives null without a report.
    auto [entry, isNew] = jsonCache.try_emplace(localPath);
    if (!isNew || localPath.empty())
        return entry->second;
    entry->second = json::parse(LocalStorage::getInstance()->getResourcesFileData(localPath).value_or(""));
    if (!entry->second)
        files::reportUnusable("layout", localPath);
    return entry->second;
}

void LayoutLoader::removeJsonCache(const std::string& localPath)
{
    std::lock_guard lock(mutex);
    jsonCache.erase(localPath);
}

// "title.png" in "layout/shop" gives "layout/shop/title.png", which is then mapped to a local path
// unless useAsset is off. Without a name, or without a directory for an unshared one, the name
// comes back as it is.
std::string LayoutLoader::getFilePath(
    const AssetToken& token, std::string_view name, const std::string& directory, bool useAsset)
{
    bool isShared = name.starts_with("common_");
    if (name.empty() || (!isShared && directory.empty()))
        return std::string(name);

    std::string_view folder = isShared ? std::string_view("common/image") : directory;
    std::string path;
    path.reserve(folder.size() + 1 + name.size());
    path.append(folder).append("/").append(name);
    return useAsset ? autoasset::AutoAsset::getInstance()->getAssetPath(token, path) : path;
}

std::string LayoutLoader::getDirectoryPath(const std::string& path)
{
    return path.substr(0, path.rfind('/'));
}

std::string LayoutLoader::getFileName(const std::string& path)
{
    // Without a slash rfind gives npos, npos + 1 is 0, and the whole path comes back.
    return path.ends_with('/') ? path : path.substr(path.rfind('/') + 1);
}

std::string LayoutLoader::getFormatedNumber(long long number)
{
    return NumberUtil::getNumberStringWithCommas(number);
}

std::string LayoutLoader::getTimestampAgo(long time)
{
    return NumberUtil::getTimeAgoString(Time::now() - time);
}

LayoutLoaderNode* addLayout(Node& node, const AssetToken& token, Resources::Layout layout, int z)
{
    auto root = loadLayout(token, layout);
    node.setContentSize(root->getContentSize());
    return node.add(root, z);
}

LayoutLoaderNode* addScreenLayout(Node& screen, const AssetToken& token, Resources::Layout layout, int z)
{
    auto root = loadLayout(token, layout);
    // Only a loaded root has the width that decides whether it is centred.
    root->updateOffset();
    return screen.add(root, z);
}

}
