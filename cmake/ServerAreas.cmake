# The server's list of areas is the list of files in server/game/paths, so that no two areas edit one file.

file(GLOB areas CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/server/game/paths/*.cpp)
list(TRANSFORM areas REPLACE "^.*/(.*)\\.cpp$" "areaOf\\1()")
list(JOIN areas ", " areas)
file(CONFIGURE OUTPUT ${PROJECT_BINARY_DIR}/server_areas.cpp CONTENT [[
#include "server/game/Area.h"

namespace server {

Area @areas@;

const std::vector<Area>& getAreas()
{
    static const std::vector<Area> areas = { @areas@ };
    return areas;
}

}
]] @ONLY)
target_sources(server PRIVATE ${PROJECT_BINARY_DIR}/server_areas.cpp)
