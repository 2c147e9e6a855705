/*
 * Asks for both pictures of every unit and artifact, and gathers a fault for each one missing, so
 * a row can have two.
 */
#include "content/builder/master/checkPortraits.h"

#include "content/builder/source/Faults.h"

#include <fmt/format.h>

namespace content {

void checkPortraits(const MasterSources& sources, const References::HasFile& hasFile)
{
    Faults faults;
    for (const char* type : { "unit", "artifact" }) {
        for (const auto& [id, row] : sources.getTable(type)) {
            for (const char* name : { "frame/face", "big/big" }) {
                // The id is filled up with zeros to four places: unit 12 needs
                // unit/image/frame/face0012.png.
                const std::string picture = fmt::format("{}/image/{}{:0>4}.png", type, name, id);
                if (!hasFile(picture))
                    faults.gather([&] { row.fail(fmt::format("no source makes its picture {}", picture)); });
            }
        }
    }
    faults.report();
}

}
