#pragma once

#include "game/base/Resources.h"

#include <string>
#include <vector>

// What the code asks of the sample's animations. A missing label or event fails silently in the game, so each part of
// the battle lists its own in a file of this folder, and AnimationContractTest.cpp checks them all:
//
//     const contract::Rows ROWS{
//         { { QAV::Dive, "unit/qav/Heal/Effect.qav" }, "!end scene scene:exit digit:num_# -never" },
//     };
//
// `!name` is an event and `-name` one that must not be there, `name` a movie, `movie:label` a label of that movie,
// and `movie!name` an event of it. A `#` stands for each of the ten digits.
namespace contract {

struct File {
    File(korvan::Resources::QAV name)
        : path(korvan::Resources::getPath(name))
    {
    }
    File(const char* name)
        : path(name)
    {
    }

    std::string path;
};

struct Row {
    std::vector<File> files;
    std::string names;
};

struct Rows {
    Rows(std::initializer_list<Row> rows) { all().insert(all().end(), rows); }

    static std::vector<Row>& all()
    {
        static std::vector<Row> rows;
        return rows;
    }
};

}
