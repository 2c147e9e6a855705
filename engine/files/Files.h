#pragma once

#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

// Whole files and folder trees. Nothing here throws or logs, and any thread may call it.
//
// Reading knows two places: an absolute path is on the device, and every other path ("preload/logo.png",
// "cacert.pem") lies in the application package. The package is never written: what changes the disk takes its
// path as it stands.
namespace engine::files {

// Says where the application package lies. The host calls it at start-up; until then it is the working folder.
void setPackageFolder(const std::string& folder);
std::string getPackageFolder();

// Where a path is read from. "" stays "".
std::string fullPath(const std::string& path);

// What stands before the last "/", or "" when there is none.
std::string folderOf(const std::string& path);

// True for a file and for a folder.
bool exists(const std::string& path);

// The bytes of a file; nothing when it is missing, no regular file, unreadable or larger than 1 GiB.
std::optional<std::string> read(const std::string& path);

// The names in a folder, sorted, without what an interrupted write left behind; nothing when it can't be listed.
std::optional<std::vector<std::string>> list(const std::string& folder);

enum class Sync {
    ToDisk, // on the disk when the call returns: for settings, rows and state
    BytesOnly, // as yet without the name: for a folder full of files that `replaceDirectory` puts in place
    Later, // left to the system: for what a checksum guards or what can be made again
};

// Replaces a file so that, whenever the process dies, it holds all of its old bytes or all of the new ones. Missing
// folders are made. True only when every step worked.
bool write(const std::string& path, std::string_view bytes, Sync sync = Sync::ToDisk);

// `read`, then `write`.
bool copy(const std::string& from, const std::string& to, Sync sync = Sync::ToDisk);

// Moves a folder to `to` in one step: whenever the process dies, `to` is wholly the old folder or wholly the new one.
// The old one is removed. So that it holds for a phone that goes out as well, the files' bytes must be on the disk.
bool replaceDirectory(const std::string& from, const std::string& to);

// Removes one file. True when it is gone afterwards, also when it never was there.
bool remove(const std::string& path);

// Makes a folder and its missing parents, open to the owner only. True when the folder is there afterwards.
bool createDirectories(const std::string& path);

// Removes a folder with all it holds, never following a link. Entries with one of the `keep` names stay, at any
// depth, and so do the folders around them. True only when the folder was there and is gone.
bool removeTree(const std::string& path, const std::set<std::string>& keep = {});

}
