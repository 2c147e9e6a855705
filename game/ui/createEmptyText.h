#pragma once

#include "engine/text/Label.h"
#include "game/assets/AssetToken.h"

#include <string>

namespace korvan {

// What a list says in the place of its rows, in the font `Resources::Font::UI`.
engine::Ref<engine::Label> createEmptyText(const AssetToken& token, const std::string& text);

}
