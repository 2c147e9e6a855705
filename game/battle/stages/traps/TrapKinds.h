#pragma once

#include "engine/base/Geometry.h"
#include "game/assets/BikeAssetFeature.h"
#include "game/base/Resources.h"
#include "game/master/stages/TrapMaster.h"
#include "game/platform/sound/BikeSoundController.h"

#include <optional>
#include <span>

namespace korvan {

// All that sets one type of trap apart. Birds, which are no animations, have a table of their own in PlumecrashFlock.
struct TrapKind {
    using Sound = BikeSoundController::BankSoundType;

    // Where it is, from its base point, so many seconds before that point passes the bike.
    using Path = engine::Point (*)(float secondsLeft);

    // It arms when its cell is this near to the bike, in both ways.
    struct Arming {
        float points = INFINITY;
        float seconds = INFINITY;
    };

    // What the bike's circle must touch: a circle around the trap, or a box from its position.
    struct Shape {
        float radius = 0;
        engine::Rect box;
    };

    enum Nature {
        PLAIN,
        STOMPABLE, // breaks under a bike that comes down on it, and spares one that passes above
        LURKING, // shows from the start, and opens when it arms
        TUMBLING, // throws the bike back, and breaks on the road
        BEAM,
        FIELD,
    };

    TrapMaster::Type type;
    Resources::QAV file;
    BikeAssetFeature::Feature feature;
    Arming arming;
    engine::Point offset; // of the base point from the cell
    Path path;
    std::optional<Sound> sound; // as it arms; of one that arms at once, as it comes into view
    Shape shape;
    Nature nature = PLAIN;
    float rotation = 0;

    bool armsAtOnce() const { return arming.points == INFINITY && arming.seconds == INFINITY; }

    static std::span<const TrapKind> getAll();
    // Null for birds and for EMPTY.
    static const TrapKind* find(TrapMaster::Type type);
};

// The bike is a circle to every trap.
inline constexpr float BIKE_RADIUS = 50;
bool touchesBike(const engine::Rect& box, engine::Point bike);

}
