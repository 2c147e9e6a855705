#pragma once

#include <string>
#include <vector>

namespace korvan {

// Every asset that code names directly, as one enumeration per kind, and its path from the asset root. The lists in
// resources/ give number, name and path on one line, so a search for any of the three finds the other two.
class Resources {
public:
#define ASSET(number, name, path) name = number,
    enum class Sound {
#include "game/base/resources/Sound.def"
    };
    enum class Music {
#include "game/base/resources/Music.def"
    };
    enum class Layout {
#include "game/base/resources/Layout.def"
    };
    enum class Image {
#include "game/base/resources/Image.def"
    };
    enum class QAV {
#include "game/base/resources/QAV.def"
    };
    enum class Background {
#include "game/base/resources/Background.def"
    };
    enum class Font {
#include "game/base/resources/Font.def"
    };
    enum class Particle {
#include "game/base/resources/Particle.def"
    };
    enum class SoundBank {
#include "game/base/resources/SoundBank.def"
    };
#undef ASSET
    enum class Misc { StringsList };
    enum class Shader { BlurVertex, BlurFragment };

    // Each gives "" for a value without a path and for a number outside its enumeration.
    static std::string getPath(Sound value);
    static std::string getPath(Music value);
    static std::string getPath(Layout value);
    static std::string getPath(Image value);
    static std::string getPath(QAV value);
    static std::string getPath(Background value);
    static std::string getPath(Font value);
    static std::string getPath(Particle value);
    static std::string getPath(SoundBank value);
    static std::string getPath(Misc value);
    static std::string getPath(Shader value);

    // The fonts that are prepared together at start-up.
    static std::vector<Font> getFontTypeAll();
};

}
