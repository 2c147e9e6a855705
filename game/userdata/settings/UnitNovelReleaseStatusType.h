#pragma once

namespace korvan {

// How far a unit's story has come. The numbers are stored on the device.
enum class UnitNovelReleaseStatusType : int {
    NOT_RELEASED = 1000,
    RELEASED = 2000, // and waiting to be announced
    ANNOUNCED = 3000,
    READ = 4000,
};

}
