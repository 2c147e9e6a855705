#pragma once

namespace engine {
class Label;
}

namespace korvan {

// Keeps the label at how many units the player has, and how many there is room for.
void followUnitCount(engine::Label& label);

}
