#pragma once

#include "engine/base/Geometry.h"

#include <array>
#include <limits>
#include <map>
#include <string>
#include <vector>

namespace engine::QAV {

// One value over time: holds before its first key and after its last.
class Track {
public:
    // How the value approaches a key from the one before.
    enum class Easing { Linear, In, Out, InOut, Back, Step };

    struct Key {
        double time;
        float value;
        Easing easing;
    };

    // Keeps the keys in order of time, and those of one time in order of adding.
    void add(Key key);
    float valueAt(double time, float withoutKeys) const;

    // Its one key comes after `start`, as if something changed there.
    bool hasLoneKeyAfter(double start) const { return keys.size() == 1 && keys.front().time > start; }

private:
    std::vector<Key> keys;
};

enum Property { X, Y, SCALE_X, SCALE_Y, ROTATION, ALPHA, RED, GREEN, BLUE, PROPERTY_COUNT };

// Something that a movie's playhead meets.
struct Mark {
    enum class Kind {
        Label,
        Event,
        Stop,
        Loop,
        Entrance, // a child comes or goes
    };

    Kind kind;
    double time;
    std::string name; // of a label, an event, or the label that a loop returns to
};

// A movie or a picture. Its keys and its presence go by its parent's time, its marks by its own.
struct Part {
    static constexpr int NONE = -1;

    std::string name;
    int parent = NONE;
    int end = 0; // the index after its last descendant

    std::array<Track, PROPERTY_COUNT> tracks;
    double from = 0;
    double until = std::numeric_limits<double>::infinity();
    std::vector<std::string> during; // labels of the parent; none: all
    std::vector<Mark> marks; // by time, then as written

    int picture = NONE;
    Size size; // empty: the picture's. With a size and no picture, the part is a plain rectangle
    Point anchor = ANCHOR_CENTER;
    bool isAdditive = false;
    std::string tapEvent;

    // The index of the label's mark, or NONE.
    int findLabel(std::string_view label) const;
};

// What a ".qav" file holds, shared by all that play it.
struct Timeline {
    Size stage{ 1136, 640 };
    Point origin; // the point of the stage that lands on the node's position
    std::vector<Part> parts; // the root first, parents before children, in the order of drawing
    std::vector<std::string> pictures;
    std::map<std::string, std::vector<int>, std::less<>> partsByName;
};

}
