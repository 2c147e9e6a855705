/*
 * Gives a test a folder of its own, in memory if there is room, and removes it with the object.
 * Failing to make the folder or to write a file throws.
 */
#include "tests/support/TempFolder.h"

#include "engine/files/Files.h"

#include <cstdlib>
#include <filesystem>
#include <stdexcept>

namespace support {

namespace {
// The game syncs whatever it stores. In memory that costs nothing, and a killed process leaves the same files.
std::filesystem::path chooseParent()
{
    constexpr char MEMORY_FOLDER[] = "/dev/shm";
    constexpr uintmax_t ENOUGH_ROOM = 2ull << 30;
    std::error_code error;
    // On an error, space() reports the largest possible number, so the size alone would pass. A
    // TMPDIR that is set wins over memory.
    bool hasRoom = std::filesystem::space(MEMORY_FOLDER, error).available >= ENOUGH_ROOM && !error;
    return hasRoom && !std::getenv("TMPDIR") ? MEMORY_FOLDER : std::filesystem::temp_directory_path();
}
}

TempFolder::TempFolder()
    : folder(chooseParent() / "korvan-test-XXXXXX")
{
    // Replaces the X's in place, so from here on the string is the real path.
    if (!::mkdtemp(folder.data()))
        throw std::runtime_error("Can't make " + folder);
}

TempFolder::~TempFolder()
{
    engine::files::removeTree(folder);
}

std::string TempFolder::write(const std::string& name, std::string_view bytes) const
{
    if (!engine::files::write(path(name), bytes, engine::files::Sync::Later))
        throw std::runtime_error("Can't write " + path(name));
    return path(name);
}

}
