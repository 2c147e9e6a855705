/*
 * Keeps names, their flags and an index in memory, and mirrors the recorded ones in a text file.
 * load fills them, a new name goes out as one appended line, and save rewrites the whole file.
 * deleteFile clears a flag in memory alone, so the file lists the name until the next save.
 */
#include "game/assets/LocalState.h"

#include "engine/base/Log.h"
#include "engine/files/Files.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <sstream>
#include <vector>

namespace autoasset {

LocalState::LocalState(std::string path)
    : path(std::move(path))
{
    load();
}

void LocalState::load()
{
    const auto text = engine::files::read(path);
    if (!text) {
        engine::logInfo("No existing AusoAsset local state file found. Starting from scratch.");
        return;
    }

    std::istringstream lines(*text);
    std::getline(lines, preloadUUID);
    std::getline(lines, currentUUID);
    // Both UUID lines and the last name must end in a newline. After a torn line the first
    // addition goes through save, which drops the stump.
    canAppend = lines.good() && text->ends_with('\n');
    // A last line without its end was torn by a kill: the stump "x.png" of "x.png.plist" must not count as a name.
    for (std::string name; std::getline(lines, name) && !lines.eof();)
        insert(name);
}

bool LocalState::fileExists(const HashedName& name) const
{
    const auto position = index.find(name);
    return position && isRecorded[*position];
}

// False when the name was recorded already.
bool LocalState::insert(const std::string& name)
{
    if (fileExists(name))
        return false;

    if (const auto position = index.find(name)) {
        isRecorded[*position] = true;
    } else {
        // names and isRecorded grow together, so one position fits both. A deque leaves its
        // elements in place as it grows, which a vector would not.
        index.add(names.emplace_back(name));
        isRecorded.push_back(true);
    }
    return true;
}

bool LocalState::deleteFile(const std::string& name)
{
    if (!fileExists(name))
        return false;
    isRecorded[*index.find(name)] = false;
    return true;
}

void LocalState::addFileAndSave(const std::string& name)
{
    if (name.empty() || !insert(name))
        return;
    if (!canAppend || !append(name))
        save();
}

// Without O_CREAT a missing file fails here, as does a short write; addFileAndSave then writes the
// whole record anew.
bool LocalState::append(const std::string& name) const
{
    const int file = open(path.c_str(), O_WRONLY | O_APPEND | O_CLOEXEC);
    if (file < 0)
        return false;

    const std::string line = name + '\n';
    const bool isWritten = write(file, line.data(), line.size()) == ssize_t(line.size());
    return close(file) == 0 && isWritten;
}

void LocalState::reset()
{
    isRecorded.assign(names.size(), false);
    preloadUUID.clear();
    currentUUID.clear();
    save();
}

bool LocalState::save()
{
    std::vector<std::string_view> recorded;
    for (size_t position = 0; position < names.size(); ++position) {
        if (isRecorded[position])
            recorded.push_back(names[position]);
    }
    std::ranges::sort(recorded);
    std::string text = preloadUUID + '\n' + currentUUID + '\n';
    for (std::string_view name : recorded)
        text.append(name).push_back('\n');

    // After a failed write the next new name tries a full save again.
    canAppend = engine::files::write(path, text);
    if (!canAppend)
        engine::logWarning("Unable to save AutoAsset local state file");
    return canAppend;
}

}
