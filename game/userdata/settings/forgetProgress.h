#pragma once

namespace korvan {

// Takes out of the device's settings what they note of one player: the stories that were shown, the places where they
// left off, what they own and have opened, how they steer, and what their lists leave out. How the device sounds and
// looks stays.
void forgetProgress();

}
