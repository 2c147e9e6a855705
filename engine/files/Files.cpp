#include "engine/files/Files.h"

#include <algorithm>
#include <array>
#include <cerrno>
#include <climits>
#include <cstdio>
#include <dirent.h>
#include <fcntl.h>
#include <mutex>
#include <sys/stat.h>
#include <unistd.h>

namespace engine::files {

namespace {
constexpr off_t LARGEST_FILE = 1 << 30;
constexpr std::string_view UNFINISHED_ENDING = ".unfinished";

std::mutex packageMutex;
std::string packageFolder;

class OpenFile {
public:
    OpenFile(const std::string& path, int flags)
        : descriptor(::open(path.c_str(), flags | O_CLOEXEC, 0600))
    {
    }
    OpenFile(const OpenFile&) = delete;
    OpenFile& operator=(const OpenFile&) = delete;
    ~OpenFile()
    {
        if (isOpen())
            ::close(descriptor);
    }

    bool isOpen() const { return descriptor >= 0; }

    const int descriptor;
};

// Writers of one path take turns, so its unfinished twin can have a fixed name and leftovers never pile up.
std::mutex& writerMutexOf(const std::string& path)
{
    static std::array<std::mutex, 64> mutexes;
    return mutexes[std::hash<std::string>{}(path) % mutexes.size()];
}

bool writeInPlace(const std::string& path, std::string_view bytes, Sync sync)
{
    OpenFile file(path, O_WRONLY | O_CREAT | O_TRUNC | O_NOFOLLOW);
    if (!file.isOpen())
        return false;

    while (!bytes.empty()) {
        ssize_t count = ::write(file.descriptor, bytes.data(), bytes.size());
        if (count < 0 && errno == EINTR)
            continue;
        if (count <= 0)
            return false;
        bytes.remove_prefix(count);
    }
    return sync == Sync::Later || ::fsync(file.descriptor) == 0;
}

// A rename is on the disk only once its folder is.
bool syncFolder(const std::string& path)
{
    OpenFile folder(path.empty() ? "." : path, O_RDONLY | O_DIRECTORY);
    return folder.isOpen() && ::fsync(folder.descriptor) == 0;
}

std::optional<std::vector<std::string>> everyNameIn(const std::string& path)
{
    DIR* folder = ::opendir(path.c_str());
    if (!folder)
        return std::nullopt;

    std::vector<std::string> names;
    while (const dirent* entry = ::readdir(folder)) {
        std::string_view name = entry->d_name;
        if (name != "." && name != "..")
            names.emplace_back(name);
    }
    ::closedir(folder);
    return names;
}

bool isFolderOrLinkToOne(const std::string& path)
{
    struct stat status;
    return ::stat(path.c_str(), &status) == 0 && S_ISDIR(status.st_mode);
}

bool removeEntry(const std::string& path, const std::set<std::string>& keep)
{
    struct stat status;
    if (::lstat(path.c_str(), &status) != 0)
        return false;
    if (!S_ISDIR(status.st_mode))
        return ::unlink(path.c_str()) == 0;

    for (const std::string& name : everyNameIn(path).value_or(std::vector<std::string>{})) {
        if (!keep.contains(name))
            removeEntry(path + "/" + name, keep);
    }
    return ::rmdir(path.c_str()) == 0;
}
}

void setPackageFolder(const std::string& folder)
{
    std::lock_guard lock(packageMutex);
    packageFolder = folder;
}

std::string getPackageFolder()
{
    std::lock_guard lock(packageMutex);
    return packageFolder;
}

std::string fullPath(const std::string& path)
{
    if (path.empty() || path.starts_with('/'))
        return path;

    std::string package = getPackageFolder();
    return package.empty() || package.ends_with('/') ? package + path : package + "/" + path;
}

std::string folderOf(const std::string& path)
{
    size_t slash = path.rfind('/');
    return slash == std::string::npos ? "" : path.substr(0, slash);
}

bool exists(const std::string& path)
{
    return ::access(fullPath(path).c_str(), F_OK) == 0;
}

std::optional<std::string> read(const std::string& path)
{
    OpenFile file(fullPath(path), O_RDONLY | O_NONBLOCK); // opening a pipe would otherwise wait for its writer
    struct stat status;
    if (!file.isOpen() || ::fstat(file.descriptor, &status) != 0)
        return std::nullopt;
    if (!S_ISREG(status.st_mode) || status.st_size > LARGEST_FILE)
        return std::nullopt;

    std::string bytes(status.st_size, '\0');
    for (size_t filled = 0; filled < bytes.size();) {
        ssize_t count = ::read(file.descriptor, bytes.data() + filled, bytes.size() - filled);
        if (count < 0 && errno == EINTR)
            continue;
        if (count <= 0)
            return std::nullopt;
        filled += count;
    }
    return bytes;
}

std::optional<std::vector<std::string>> list(const std::string& folder)
{
    auto names = everyNameIn(fullPath(folder));
    if (names) {
        std::erase_if(*names, [](const std::string& name) { return name.ends_with(UNFINISHED_ENDING); });
        std::ranges::sort(*names);
    }
    return names;
}

bool write(const std::string& path, std::string_view bytes, Sync sync)
{
    std::string folder = folderOf(path);
    if (path.empty() || (!folder.empty() && !createDirectories(folder)))
        return false;

    std::string unfinished = path + std::string(UNFINISHED_ENDING);
    std::lock_guard lock(writerMutexOf(path));
    if (!writeInPlace(unfinished, bytes, sync) || std::rename(unfinished.c_str(), path.c_str()) != 0) {
        ::unlink(unfinished.c_str());
        return false;
    }
    return sync != Sync::ToDisk || syncFolder(folder);
}

bool copy(const std::string& from, const std::string& to, Sync sync)
{
    auto bytes = read(from);
    return bytes && write(to, *bytes, sync);
}

bool replaceDirectory(const std::string& from, const std::string& to)
{
    if (!syncFolder(from))
        return false;

    // A plain rename refuses a folder that holds something, so the two trade places.
    const unsigned mode = isFolderOrLinkToOne(to) ? RENAME_EXCHANGE : 0;
    if (::renameat2(AT_FDCWD, from.c_str(), AT_FDCWD, to.c_str(), mode) != 0)
        return false;

    const bool isOnDisk = syncFolder(folderOf(to));
    removeTree(from);
    return isOnDisk;
}

bool remove(const std::string& path)
{
    return ::unlink(path.c_str()) == 0 || errno == ENOENT;
}

bool createDirectories(const std::string& path)
{
    if (path.empty() || path.size() >= PATH_MAX)
        return false;
    if (isFolderOrLinkToOne(path))
        return true;

    std::string parent = folderOf(path);
    if (!parent.empty() && !createDirectories(parent))
        return false;
    return ::mkdir(path.c_str(), 0700) == 0 || isFolderOrLinkToOne(path);
}

bool removeTree(const std::string& path, const std::set<std::string>& keep)
{
    // With a slash at its end, a link would be taken for the folder it points to.
    std::string folder = path.substr(0, path.find_last_not_of('/') + 1);
    return isFolderOrLinkToOne(folder) && removeEntry(folder, keep);
}

}
