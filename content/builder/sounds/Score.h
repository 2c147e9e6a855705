#pragma once

#include "content/builder/source/Line.h"

#include <span>

namespace content {

// How the notes of a layer sound. Times are seconds.
struct Instrument {
    std::string_view name;
    float overtones[3]; // the loudness of the second to the fourth, against the first
    float attack;
    float halfLife; // of a held note; 0: it doesn't fade
    float release;
    float vibrato = 0; // a share of the pitch
    bool isNoise = false; // the note's pitch then says how bright it is
    float strike = 0; // how many times brighter it begins
};

// A sound as notes, read from a line of content/sounds and the lines below it. The format is in docs/sound.md.
struct Score {
    struct Note {
        const Instrument* instrument;
        float start;
        float seconds;
        float hertz;
        float endHertz;
        float gain;
    };

    // The line's first word, the sound's name, is passed over.
    static Score read(const Line& line);

    std::vector<Note> notes;
    float seconds = 0;
    bool loops = false; // what rings past the end is then heard at the start
};

}
