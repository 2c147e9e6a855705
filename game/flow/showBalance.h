#pragma once

namespace engine {
class Label;
}

namespace korvan {

// Keeps the label at the player's gems, and has them asked for until they are known.
void showBalance(engine::Label& label);

}
