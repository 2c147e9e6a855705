#pragma once

#include <string>
#include <string_view>

namespace support {

// A new empty folder that disappears, with all it holds, when this object does.
class TempFolder {
public:
    TempFolder();
    TempFolder(const TempFolder&) = delete;
    TempFolder& operator=(const TempFolder&) = delete;
    ~TempFolder();

    // The folder's absolute path, without a slash at its end, or that of something in it.
    const std::string& path() const { return folder; }
    std::string path(const std::string& name) const { return folder + "/" + name; }

    // Writes a file, with the folders above it, and returns its path.
    std::string write(const std::string& name, std::string_view bytes) const;

private:
    std::string folder;
};

}
