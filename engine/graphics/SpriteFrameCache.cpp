/*
 * Reads sheets from property lists and keeps their pictures by name. addSheet() parses the whole
 * file and gets the texture before it changes either map, so a failed call leaves the cache as it
 * was. Each entry remembers the sheet that set it last, and `users` counts the successful
 * additions of each path. removeSheet() thus drops only the names that no later sheet has taken
 * over.
 */
#include "engine/graphics/SpriteFrameCache.h"

#include "engine/files/Files.h"
#include "engine/files/UnusableFiles.h"
#include "engine/graphics/TextureCache.h"
#include "engine/graphics/formats/PropertyList.h"

namespace engine {

namespace {

struct Sheet {
    std::string textureName;
    std::map<std::string, TextureRegion> regions;
};

std::optional<TextureRegion> readRegion(const PropertyList& frame)
{
    std::vector<float> rect = frame.getNumbers("frame");
    // The size is tested first, because std::ranges::min needs at least one element.
    if (rect.size() != 4 || std::ranges::min(rect) < 0)
        return std::nullopt;

    // An upright, untrimmed picture is the starting point; an offset or source size that hasn't
    // exactly two numbers leaves that default in place.
    auto region = TextureRegion::of({ rect[0], rect[1], rect[2], rect[3] });
    region.isRotated = frame.getFlag("rotated");
    if (auto offset = frame.getNumbers("offset"); offset.size() == 2)
        region.offset = { offset[0], offset[1] };
    if (auto size = frame.getNumbers("sourceSize"); size.size() == 2)
        region.untrimmedSize = { size[0], size[1] };
    return region;
}

std::optional<Sheet> parseSheet(std::string_view file)
{
    auto list = PropertyList::parse(file);
    if (!list)
        return std::nullopt;

    Sheet sheet{ list->getDictionary("metadata").getText("textureFileName") };
    for (const auto& [name, frame] : list->getDictionary("frames").getDictionaries()) {
        auto region = readRegion(frame);
        // One unreadable frame rejects the whole sheet.
        if (!region)
            return std::nullopt;
        sheet.regions[name] = *region;
    }
    return sheet.regions.empty() ? std::nullopt : std::optional(sheet);
}

std::string texturePathOf(const Sheet& sheet, std::filesystem::path path)
{
    if (!sheet.textureName.empty())
        return path.replace_filename(std::filesystem::path(sheet.textureName).filename());
    path.replace_extension();
    return path.has_extension() ? path : path.replace_extension(".png");
}

}

SpriteFrameCache& SpriteFrameCache::getInstance()
{
    static SpriteFrameCache instance;
    return instance;
}

bool SpriteFrameCache::addSheet(const std::string& path)
{
    return addSheet(path, nullptr);
}

bool SpriteFrameCache::addSheet(const std::string& path, Ref<Texture> texture)
{
    auto file = files::read(path);
    auto sheet = file ? parseSheet(*file) : std::nullopt;
    if (!sheet) {
        files::reportUnusable("sheet", path);
        return false;
    }

    if (!texture)
        texture = TextureCache::getInstance().load(texturePathOf(*sheet, path));
    if (!texture)
        return false;
    for (const auto& [name, region] : sheet->regions)
        frames[name] = { make<SpriteFrame>(texture, region), path };
    ++users[path];
    return true;
}

void SpriteFrameCache::add(const std::string& name, Ref<SpriteFrame> frame)
{
    // Null is kept out, since removeFramesOf() dereferences the frame of each entry.
    if (frame)
        frames[name] = { std::move(frame), "" };
}

Ref<SpriteFrame> SpriteFrameCache::find(const std::string& name) const
{
    auto found = frames.find(name);
    return found == frames.end() ? nullptr : found->second.frame;
}

void SpriteFrameCache::removeSheet(const std::string& path)
{
    auto found = users.find(path);
    // The test itself counts down. After two additions, the first removal leaves 1 and returns,
    // and the second reaches 0 and goes on.
    if (found == users.end() || --found->second > 0)
        return;
    users.erase(found);
    std::erase_if(frames, [&](const auto& entry) { return entry.second.sheetPath == path; });
}

void SpriteFrameCache::removeFramesOf(const Texture* texture)
{
    std::erase_if(frames, [texture](const auto& entry) { return entry.second.frame->getTexture() == texture; });
}

}
