#pragma once

#include "engine/base/Geometry.h"
#include "engine/graphics/Blend.h"

#include <optional>
#include <span>
#include <string>
#include <variant>
#include <vector>

// The blocks from which places/Sceneries.h describes a background. A file name without a slash lies in the stage's
// folder. Speeds are shares of the ride's; a negative one runs against it.
namespace korvan::scenery {

// A picture repeated sideways.
struct Strip {
    enum Start { SCREEN_EDGE, DESIGN_EDGE, CENTRED };

    std::string file;
    float speed = 0;
    float follows = 0; // the share of the camera's rise and fall
    float y = 0;
    bool hangs = false; // y is that of its top edge
    engine::Blend blend = engine::Blend::NORMAL; // OFF also overlaps the copies a little, against seams
    std::optional<engine::Rect> crop; // the only part that is drawn, from the top left; negative: from the lower edge
    std::span<const engine::Rect> clusters; // of a picture that is clear but for these parts, which stay in place
    float spacing = 1; // from copy to copy, in widths
    float gap = 0; // and in points on top
    Start start = SCREEN_EDGE;
    float startX = 0;
};

// A strip on each of whose copies a Ferris wheel may stand.
struct Wheels {
    Strip strip;
    std::string wheel;
};

// A strip of which every third copy is another picture.
struct Alternating {
    Strip strip;
    std::string second;
};

// A strip whose copies climb as they cross the screen.
struct Ring {
    Strip strip;
};

// A strip that sinks by up to `depth` as a long-distance enemy comes near.
struct Sinking {
    Strip strip;
    float depth = 0;
};

// A strip that jumps to a random place whenever it should move.
struct Noise {
    Strip strip;
};

// A picture repeated upwards, which rises for ever.
struct Rising {
    std::string file;
    float perSecond = 0;
    float speed = 0;
    engine::Blend blend = engine::Blend::NORMAL;
    std::span<const engine::Rect> clusters;
};

// A picture that never moves. Its anchor lies on the same point of the screen, plus the offset.
struct Still {
    std::string file;
    engine::Point anchor = engine::ANCHOR_CENTER;
    engine::Point offset;
    engine::Blend blend = engine::Blend::NORMAL;
    std::optional<engine::Rect> crop;
};

// Specks that cross the screen vertically. The later a frame is listed, the faster it goes.
struct Specks {
    std::string sheet = "lime_particle.plist";
    std::vector<std::string> frames = { "lime_particle_small.png", "lime_particle_small.png",
        "lime_particle_large.png" };
    float interval = 0.1f; // seconds from one to the next
    bool falls = false;
    float speed = 0.06f;
    std::optional<float> leastSlide; // points a frame, whatever the ride does
    float pace = 1; // of their clock
    float density = 1; // of new ones, and of those that are there from the start
};

// The particles of a master row, which go by the frame's own clock.
struct Emitter {
    std::string sheet;
    std::vector<std::string> frames;
    int perSecond = 0;
    engine::Point direction;
    bool rotates = false;
};

// Now and then a train overtakes the bike, or is passed where it stands.
struct Train {
    bool moves = true;
    std::string head = "bg_3_train_head.png";
    std::string car = "bg_3_train_center.png";
    std::string tail = "bg_3_train_tail.png";
};

// For the blocks after it, the ride's speed swings: the wilder, the weaker the enemy is.
struct Swing {};

// For the blocks after it, the ride is a clock that jerks on sixteen times a second.
struct Ticks {};

using Block =
    std::variant<Strip, Wheels, Alternating, Ring, Sinking, Noise, Rising, Still, Specks, Emitter, Train, Swing, Ticks>;

}

namespace korvan {

// A background, as plain data.
struct Scenery {
    std::vector<scenery::Block> blocks; // from back to front
    std::string foreground; // what now and then rushes by in front of the bike
    std::string folder;
    std::string layerName; // for the log

    std::string pathOf(const std::string& file) const { return file.find('/') == file.npos ? folder + file : file; }
};

}
