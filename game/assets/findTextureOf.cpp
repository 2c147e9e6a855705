/*
 * Goes through the files related to a sheet and keeps the name of an image; of several, the last
 * one visited wins.
 */
#include "game/assets/findTextureOf.h"

#include "game/assets/AutoAsset.h"

namespace korvan {

std::string findTextureOf(const std::string& sheet)
{
    std::string texture;
    autoasset::AutoAsset::getInstance()->enumerateRelatedFiles(
        sheet, [&](const std::string& name, autoasset::FileType type) {
            if (type == autoasset::FileType::IMAGE)
                texture = name;
        });
    return texture;
}

}
