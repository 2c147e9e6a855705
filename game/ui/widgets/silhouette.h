#pragma once

#include "engine/graphics/nodes/Sprite.h"

namespace korvan {

// The shape of a picture in one colour.
engine::Ref<engine::Sprite> createSilhouette(const engine::Sprite& picture, engine::Color color);

// The same over the picture itself, as its child, and turned as it is.
engine::Ref<engine::Sprite> addSilhouette(engine::Sprite* picture, engine::Color color);

}
