#pragma once

#include <array>
#include <cstdint>
#include <optional>

namespace engine {

// An OpenAL source with the buffers that queue in it. Held or deleted in full sound it would click, so it can be made
// to fall silent first.
class Source {
public:
    Source();
    Source(const Source&) = delete;
    ~Source();

    // False when the device had none left.
    explicit operator bool() const { return id != 0; }

    int ask(int property) const;
    bool isPlaying() const;
    void setVolume(float volume);

    // Turns it down, and is asked again at each serving until it returns true: then nothing of it is heard any more.
    bool fallSilent();

    unsigned id = 0;
    std::array<unsigned, 4> buffers{};

private:
    struct Fade {
        int64_t start; // on the device's clock
        int servings = 0;
    };

    std::optional<Fade> fade;
};

}
