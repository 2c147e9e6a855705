#pragma once

#include "engine/graphics/Program.h"

namespace engine {

// The shader programs that nodes share, by name.
class ProgramCache {
public:
    // Texture times colour and opacity: what a node without a program is drawn with.
    static constexpr std::string_view DEFAULT_PROGRAM = "Default";

    static ProgramCache& getInstance();

    // Takes the place of an earlier program of that name.
    void add(std::string_view name, Ref<Program> program);

    // Null when there is none, which a node takes for the default.
    Program* find(std::string_view name) const;

private:
    ProgramCache();

    std::map<std::string, Ref<Program>, std::less<>> programs;
};

}
