/*
 * Hands the lookup to the shared AutoAsset instance, so that callers needn't name it.
 */
#include "game/assets/assetPath.h"

#include "game/assets/AutoAsset.h"

namespace korvan {

std::string assetPath(const AssetToken& token, const std::string& name)
{
    return autoasset::AutoAsset::getInstance()->getAssetPath(token, name);
}

}
