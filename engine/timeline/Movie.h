#pragma once

#include "engine/timeline/Timeline.h"

namespace engine::QAV {

class Animation;

// One part of a running animation, with a playhead of its own. It lives as long as its animation, but is found only
// while its parent has it on stage, and starts afresh each time it comes on.
class Movie {
public:
    Movie(Animation& animation, int index);

    // Among the children, or all descendants, that are on stage now. Null when there is none.
    Movie* SearchMovieInstance(std::string_view name, bool recursive = true) const;

    // A jump shows at once; the label's events fire in the next step. A missing label changes nothing and gives false.
    // A child that is on stage before and after it plays on, also when the jump goes to the same label again.
    bool GotoAndPlay(std::string_view label) { return jump(label, true); }
    bool GotoAndStop(std::string_view label) { return jump(label, false); }

    // Back to the first frame, playing, with all its children fresh.
    void Restart();

    // Both concern this playhead only: the children's go on.
    void Play() { isPlaying = true; }
    void Stop() { isPlaying = false; }

    // A hidden movie still plays and is found.
    void SetVisible(bool visible) { isVisible = visible; }

    // The last label that the playhead has reached; "" before the first.
    std::string_view GetLabel() const { return label; }

    // The movie's own values, not multiplied by its parents'. From the top left, y down; degrees clockwise.
    float GetX() const { return get(X, 0); }
    float GetY() const { return get(Y, 0); }
    float GetScaleX() const { return get(SCALE_X, 1); }
    float GetScaleY() const { return get(SCALE_Y, 1); }
    float GetRotation() const { return get(ROTATION, 0); }

    // From 0 to 1.
    float GetAlpha() const { return getShare(ALPHA); }
    float GetRed() const { return getShare(RED); }
    float GetGreen() const { return getShare(GREEN); }
    float GetBlue() const { return getShare(BLUE); }

private:
    friend class Animation;

    bool jump(std::string_view target, bool plays);
    void moveTo(std::string_view target);
    double getSecondsToNextMark() const;
    const Mark& passNextMark();
    void refreshChildren();
    void leaveStage();
    float get(Property property, float withoutKeys) const;
    float getShare(Property property) const { return std::clamp(get(property, 1), 0.f, 1.f); }

    Animation& animation;
    const Part& part;
    int index;
    double time = 0;
    size_t nextMark = 0;
    std::string_view label;
    bool isOnStage = false;
    bool isPlaying = true;
    bool isVisible = true;
};

}
