#pragma once

#include "engine/graphics/SpriteFrame.h"

#include <unordered_map>

namespace engine {

// The pictures of the loaded sheets, by their bare names, which all sheets share: the later sheet wins a name.
// Sprites keep their frames when a sheet is removed.
//
// A sheet is a property list. Its dictionary "frames" has for each name "frame" ("{{x, y}, {width, height}}") and, as
// needed, "rotated", "offset" and "sourceSize". Its texture lies beside it and is named by "textureFileName" in
// "metadata"; otherwise "sky.jpg.plist" has "sky.jpg", and "sky.plist" has "sky.png".
class SpriteFrameCache {
public:
    static SpriteFrameCache& getInstance();

    // False, with one line in the log, when the sheet or its texture is missing or damaged.
    bool addSheet(const std::string& path);
    bool addSheet(const std::string& path, Ref<Texture> texture);

    void add(const std::string& name, Ref<SpriteFrame> frame);

    // Null when no loaded sheet has it.
    Ref<SpriteFrame> find(const std::string& name) const;

    // The frames go when the sheet has been removed as often as it was added.
    void removeSheet(const std::string& path);
    void removeFramesOf(const Texture* texture);

private:
    struct Entry {
        Ref<SpriteFrame> frame;
        std::string sheetPath;
    };

    std::unordered_map<std::string, Entry> frames;
    std::unordered_map<std::string, int> users; // by a sheet's path
};

}
