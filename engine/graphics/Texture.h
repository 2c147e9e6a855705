#pragma once

#include "engine/graphics/Picture.h"
#include "engine/graphics/gl/Name.h"
#include "engine/graphics/gl/Resource.h"

namespace engine {

// A picture to draw with. One pixel is one point.
// It reaches the graphics card when it is first drawn, so making one needs no context, and it finds its way back there
// after the context has been lost.
class Texture : public gl::Resource {
public:
    enum class Filter : uint8_t { Linear, Nearest };

    // With the path of the image's file, the pixels are dropped once uploaded and read again when needed.
    static Ref<Texture> create(Image image, std::string path = "");

    // Transparent, for drawing into.
    static Ref<Texture> createBlank(int width, int height);

    // What is drawn where there is no texture.
    static Texture& white();

    Size getContentSize() const { return size; }
    const std::string& getPath() const { return path; }

    // A rectangle of pixels in shares of the whole texture.
    Rect shareOf(const Rect& pixels) const
    {
        return { pixels.origin.x / size.width, pixels.origin.y / size.height, pixels.size.width / size.width,
            pixels.size.height / size.height };
    }

    Filter getFilter() const { return filter; }
    void setFilter(Filter newFilter);

    // Overwrites a part of a texture that was made from an image without a path.
    void paste(Image patch, int column, int row);

    // Makes this the current texture, and returns its OpenGL name.
    unsigned bind();

private:
    template <class T, class... Arguments>
    friend Ref<T> make(Arguments&&... arguments);

    Texture(Picture picture, std::string path);
    void upload();

    Size size;
    Picture picture;
    std::string path;
    gl::Name name{ gl::Name::Kind::Texture };
    Filter filter = Filter::Linear;
    bool isFilterSent = false;
    int firstPastedRow = 0;
    int endOfPastedRows = 0;
};

}
