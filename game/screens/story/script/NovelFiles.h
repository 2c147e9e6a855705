#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "engine/text/Label.h"
#include "engine/timeline/QAVNode.h"
#include "game/assets/AssetToken.h"

// The files that a script names, made into nodes and sounds. One that is missing or damaged is in the log and gives
// null, so that its action can be passed over. An empty name is no file.
namespace korvan::novel {

engine::Ref<engine::Sprite> loadPicture(const AssetToken& token, const std::string& name);
engine::Ref<engine::QAVNode> loadAnimation(const AssetToken& token, const std::string& name);
void playSound(const AssetToken& token, const std::string& name);

// In the stories' font. Never null.
engine::Ref<engine::Label> createLabel(const AssetToken& token, const std::string& text);

void tintSepia(engine::Node& picture);

}
