#include "engine/graphics/Texture.h"

#include "engine/graphics/PicturesAhead.h"
#include "engine/graphics/drawings.h"

#include <GLES2/gl2.h>

#include <cstring>

namespace engine {

Ref<Texture> Texture::create(Image image, std::string path)
{
    if (image.isEmpty())
        return nullptr;
    Size size = image.getSize();
    return make<Texture>(size, std::move(image), std::move(path));
}

Ref<Texture> Texture::createBlank(int width, int height)
{
    if (std::min(width, height) < 1 || std::max(width, height) > Image::LONGEST_SIDE)
        return nullptr;
    auto texture = make<Texture>(Size(width, height), Image(), "");
    drawings::add(*texture);
    return texture;
}

Texture& Texture::white()
{
    static Ref<Texture> texture = create(Image(1, 1, Rgba{}));
    return *texture;
}

Texture::Texture(Size size, Image image, std::string path)
    : size(size)
    , image(std::move(image))
    , path(std::move(path))
{
}

void Texture::setFilter(Filter newFilter)
{
    filter = newFilter;
    isFilterSent = false;
}

void Texture::paste(Image patch, int column, int row)
{
    int endRow = row + patch.getHeight();
    bool fits = column >= 0 && row >= 0 && column + patch.getWidth() <= image.getWidth() && endRow <= image.getHeight();
    if (!fits || patch.isEmpty())
        return;

    image.premultiply();
    patch.premultiply();
    for (int line = 0; line < patch.getHeight(); ++line)
        std::memcpy(
            image.getRow(row + line) + column * sizeof(Rgba), patch.getRow(line), patch.getWidth() * sizeof(Rgba));
    firstPastedRow = endOfPastedRows ? std::min(firstPastedRow, row) : row;
    endOfPastedRows = std::max(endOfPastedRows, endRow);
}

unsigned Texture::bind()
{
    if (name.get())
        glBindTexture(GL_TEXTURE_2D, name.get());
    else
        upload();

    if (int endRow = std::exchange(endOfPastedRows, 0)) {
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, firstPastedRow, image.getWidth(), endRow - firstPastedRow, GL_RGBA,
            GL_UNSIGNED_BYTE, image.getRow(firstPastedRow));
    }
    if (!std::exchange(isFilterSent, true)) {
        GLint glFilter = filter == Filter::Linear ? GL_LINEAR : GL_NEAREST;
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, glFilter);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, glFilter);
    }
    return name.get();
}

void Texture::upload()
{
    if (image.isEmpty() && !path.empty())
        image = PicturesAhead::load(path).value_or(Image());
    bool keepsImage = path.empty() && !image.isEmpty();
    if (image.isEmpty())
        image = drawings::restore(*this);
    else
        image.premultiply();

    glBindTexture(GL_TEXTURE_2D, name.generate());
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glTexImage2D(
        GL_TEXTURE_2D, 0, GL_RGBA, image.getWidth(), image.getHeight(), 0, GL_RGBA, GL_UNSIGNED_BYTE, image.getRow(0));
    isFilterSent = false;
    endOfPastedRows = 0;
    if (!keepsImage)
        image = Image();
}

}
