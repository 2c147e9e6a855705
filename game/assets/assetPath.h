#pragma once

#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"

namespace korvan {

// A value of one of the enumerations of Resources.
template <class Name>
concept ResourceName = requires(Name name) { Resources::getPath(name); };

// The local path of a file that the token grants; else "".
std::string assetPath(const AssetToken& token, const std::string& name);

std::string assetPath(const AssetToken& token, ResourceName auto name)
{
    return assetPath(token, Resources::getPath(name));
}

// Lists files of any kinds:  addAssets(files, Resources::QAV::Flight, Resources::Font::UI);
void addAssets(AssetNames& files, ResourceName auto... names)
{
    (files.insert(Resources::getPath(names)), ...);
}

}
