#pragma once

#include <map>
#include <string>

namespace korvan {

// The sizes at which the scalable bitmap fonts were drawn, from which a layout's "font_size" gives a scale.
class FontBaseSizes {
public:
    static bool isScalableFont(std::string_view font);

    // Read from the font's file, once for each copy of it: the packaged and the downloaded one.
    float get(std::string_view font, const std::string& localPath);

    void reset() { sizes.clear(); }

private:
    std::map<std::string, float> sizes;
};

}
