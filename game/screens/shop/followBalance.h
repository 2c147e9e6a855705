#pragma once

namespace engine {
class Label;
}

namespace korvan {

// Shows the player's gems in a label, and keeps it up to date for as long as the label is on the screen.
void followBalance(engine::Label& label);

}
