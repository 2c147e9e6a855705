#pragma once

#include "engine/actions/Action.h"
#include "engine/base/Geometry.h"

// What a unit's transformation and an enemy's mode change share besides the PictureSwap.
namespace korvan::formChange {

// Lets a floating picture come to rest, slowly over a way of that length.
engine::Ref<engine::Action> sinkTo(engine::Point rest, float way);

}
