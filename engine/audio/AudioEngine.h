#pragma once

#include <vector>

namespace engine {

// Where the sounds go. Until it is started, banks and streams open as null and the game is simply quiet.
// Like everything in this folder that a game calls, it belongs to the engine thread.
class AudioEngine {
public:
    enum class Output {
        SPEAKERS, // decoded and fed by a thread of its own; falls back to SILENT on a machine without sound
        SILENT, // time passes only in `update`, which also does that thread's work, so a test is repeatable
    };

    static constexpr int RECORDING_RATE = 44100; // samples per second, mono

    // Does nothing when the engine runs already, so a host can choose the output before the game asks for speakers.
    static void start(Output output = Output::SPEAKERS);
    static bool isStarted();

    // Once a frame.
    static void update(float seconds);

    // Holds every sound where it is. They go on reporting that they play.
    static void suspend();
    static void resume();

    // Keeps what the silent output would have sounded like, from now until it is taken.
    static void startRecording();
    static std::vector<float> takeRecording();
};

}
