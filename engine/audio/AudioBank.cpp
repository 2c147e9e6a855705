/*
 * Turns the bytes of a sound bank into clips and back. `unpack` goes through the file from front
 * to back with a `Reader` and refuses it whole if an entry is cut short or has an unplayable rate.
 * `pack` writes the same fields in the same order, so the two have to change together.
 */
#include "engine/audio/AudioBank.h"

#include "engine/audio/AudioEngine.h"
#include "engine/audio/mixer/Decoder.h"
#include "engine/files/UnusableFiles.h"

#include <bit>
#include <cstring>
#include <filesystem>

namespace engine {

namespace {

// Numbers and samples are copied just as they lie in memory, so the machine's byte order has to be
// that of the file.
static_assert(std::endian::native == std::endian::little);

constexpr std::string_view MAGIC = "BANK";

// Takes bytes off the front of a file. Once it has run short, everything reads as empty.
struct Reader {
    std::string_view take(size_t count)
    {
        ranShort = ranShort || count > rest.size();
        const std::string_view taken = rest.substr(0, ranShort ? 0 : count);
        rest.remove_prefix(taken.size());
        return taken;
    }

    uint32_t takeNumber()
    {
        uint32_t number = 0;
        // Copies nothing when the file has run short, so the number stays 0.
        take(sizeof number).copy(reinterpret_cast<char*>(&number), sizeof number);
        return number;
    }

    std::string_view rest;
    bool ranShort = false;
};

std::optional<AudioBank::Clips> unpack(std::string_view bytes)
{
    Reader reader{ bytes };
    if (reader.take(MAGIC.size()) != MAGIC)
        return std::nullopt;

    AudioBank::Clips clips;
    // An unreadable count is 0 and skips the loop; the check of `ranShort` at the end then refuses
    // the file.
    for (uint32_t left = reader.takeNumber(); left > 0; --left) {
        // If a name comes twice, the later entry overwrites the earlier one.
        AudioBank::Clip& clip = clips[std::string(reader.take(reader.takeNumber()))];
        clip.sampleRate = static_cast<int>(reader.takeNumber());
        const std::string_view samples = reader.take(reader.takeNumber() * sizeof(int16_t));
        // A sample count larger than the rest of the file ends here, before any memory is set
        // aside for it.
        if (reader.ranShort || !Decoder::isPlayableRate(clip.sampleRate))
            return std::nullopt;
        clip.samples.resize(samples.size() / sizeof(int16_t));
        samples.copy(reinterpret_cast<char*>(clip.samples.data()), samples.size());
    }
    return reader.ranShort ? std::nullopt : std::optional(std::move(clips));
}

void appendNumber(std::string& bytes, size_t value)
{
    const auto number = static_cast<uint32_t>(value);
    bytes.append(reinterpret_cast<const char*>(&number), sizeof number);
}

}

std::shared_ptr<const AudioBank> AudioBank::newBank(const std::string& path, PathType type)
{
    if (!AudioEngine::isStarted())
        return nullptr;

    std::error_code ignored;
    // A file that cannot be read becomes an empty one, fails the check for `MAGIC` and is reported
    // like a damaged one.
    auto clips = unpack(files::read(std::filesystem::absolute(locate(path, type), ignored)).value_or(""));
    if (!clips) {
        files::reportUnusable("sound bank", path);
        return nullptr;
    }
    auto bank = std::make_shared<AudioBank>();
    bank->clips = std::move(*clips);
    return bank;
}

std::string AudioBank::pack(const Clips& clips)
{
    std::string bytes(MAGIC);
    appendNumber(bytes, clips.size());
    for (const auto& [name, clip] : clips) {
        appendNumber(bytes, name.size());
        bytes += name;
        appendNumber(bytes, clip.sampleRate);
        appendNumber(bytes, clip.samples.size());
        bytes.append(reinterpret_cast<const char*>(clip.samples.data()), clip.samples.size() * sizeof(int16_t));
    }
    return bytes;
}

const AudioBank::Clip* AudioBank::find(std::string_view name) const
{
    const auto found = clips.find(name);
    // The pointer leads into the bank's own map, so it is good only while the bank lives.
    return found == clips.end() ? nullptr : &found->second;
}

}
