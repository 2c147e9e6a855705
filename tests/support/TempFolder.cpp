#include "tests/support/TempFolder.h"

#include "engine/files/Files.h"

#include <cstdlib>
#include <filesystem>
#include <stdexcept>

namespace support {

TempFolder::TempFolder()
    : folder(std::filesystem::temp_directory_path() / "korvan-test-XXXXXX")
{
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
