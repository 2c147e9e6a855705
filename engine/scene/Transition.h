#pragma once

namespace engine {

// How one scene gives way to the next. The new scene is the running one from the start; no input arrives meanwhile.
struct Transition {
    enum class Kind { Cut, FadeThroughBlack, CrossFade };

    Kind kind = Kind::Cut;
    float seconds = 0;

    static Transition fadeThroughBlack(float seconds) { return { Kind::FadeThroughBlack, seconds }; }
    static Transition crossFade(float seconds) { return { Kind::CrossFade, seconds }; }
};

}
