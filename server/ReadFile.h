#pragma once

#include <filesystem>
#include <fstream>
#include <optional>
#include <string>

namespace server {

// The bytes of a regular file; nothing when there is none.
inline std::optional<std::string> readFile(const std::filesystem::path& path)
{
    std::error_code failure;
    auto size = std::filesystem::file_size(path, failure);
    if (failure)
        return std::nullopt;

    std::string bytes(size, '\0');
    if (!std::ifstream(path, std::ios::binary).read(bytes.data(), static_cast<std::streamsize>(size)))
        return std::nullopt;
    return bytes;
}

}
