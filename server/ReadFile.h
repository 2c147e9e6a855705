#pragma once

#include "engine/files/Files.h"

#include <filesystem>

namespace server {

// As engine::files::read, but a relative path starts in the working folder: the server has no package.
inline std::optional<std::string> readFile(const std::filesystem::path& path)
{
    return path.empty() ? std::nullopt : engine::files::read(absolute(path));
}

}
