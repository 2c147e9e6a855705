#pragma once

#include "game/assets/AssetToken.h"

#include <memory>

namespace korvan {

class Unit2;

void getHintAssets(AssetNames& files);

// Tells where a material comes from.
void showHint(const AssetToken& token, const std::shared_ptr<Unit2>& material);
// The same; and when an open quest drops it, a button leads to that quest's list on the home.
void showHintWithQuest(const AssetToken& token, const std::shared_ptr<Unit2>& material);

}
