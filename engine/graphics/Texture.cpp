/*
 * Keeps a picture in memory until the texture is bound, then sends it to GL. bind() uploads when
 * there is no GL name, then sends rows pasted since, then the filter. For another upload, the
 * pixels come from the kept picture if there is no path, or from the file if there is one. When
 * neither yields a picture, `drawings` has to restore it.
 */
#include "engine/graphics/Texture.h"

#include "engine/graphics/PicturesAhead.h"
#include "engine/graphics/drawings.h"

#include <GLES2/gl2.h>

#include <cstring>

namespace engine {

namespace {
void send(const Picture& picture)
{
    const Image& image = picture.image;
    // An empty image means that the pixels are compressed blocks, which GL takes as they are.
    if (image.isEmpty()) {
        glCompressedTexImage2D(GL_TEXTURE_2D, 0, picture.compression, static_cast<GLsizei>(picture.size.width),
            static_cast<GLsizei>(picture.size.height), 0, static_cast<GLsizei>(picture.blocks.size()),
            picture.blocks.data());
    } else {
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, image.getWidth(), image.getHeight(), 0, GL_RGBA, GL_UNSIGNED_BYTE,
            image.getRow(0));
    }
}
}

Ref<Texture> Texture::create(Image image, std::string path)
{
    if (image.isEmpty())
        return nullptr;
    Size size = image.getSize();
    return make<Texture>(Picture{ size, std::move(image) }, std::move(path));
}

Ref<Texture> Texture::createBlank(int width, int height)
{
    if (std::min(width, height) < 1 || std::max(width, height) > Image::LONGEST_SIDE)
        return nullptr;
    auto texture = make<Texture>(Picture{ { width, height } }, "");
    drawings::add(*texture);
    return texture;
}

Texture& Texture::white()
{
    static Ref<Texture> texture = create(Image(1, 1, Rgba{}));
    return *texture;
}

Texture::Texture(Picture picture, std::string path)
    : size(picture.size)
    , picture(std::move(picture))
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
    Image& image = picture.image;
    int endRow = row + patch.getHeight();
    bool fits = column >= 0 && row >= 0 && column + patch.getWidth() <= image.getWidth() && endRow <= image.getHeight();
    if (!fits || patch.isEmpty())
        return;

    // Both sides must be in the same form before rows are mixed. This runs at each paste and again
    // in upload(), so premultiply() has to leave an already multiplied image alone.
    image.premultiply();
    patch.premultiply();
    for (int line = 0; line < patch.getHeight(); ++line)
        std::memcpy(
            image.getRow(row + line) + column * sizeof(Rgba), patch.getRow(line), patch.getWidth() * sizeof(Rgba));
    // An end of 0 means that no rows are waiting. Pasting rows 2 to 4 and then 10 to 12 leaves the
    // range 2 to 13, end excluded, so the rows between are sent too.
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
        const Image& image = picture.image;
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, firstPastedRow, image.getWidth(), endRow - firstPastedRow, GL_RGBA,
            GL_UNSIGNED_BYTE, image.getRow(firstPastedRow));
    }
    // The filter belongs to the GL texture, so it is sent only after a change or an upload. GL's
    // own default expects mipmaps, which are never supplied here.
    if (!std::exchange(isFilterSent, true)) {
        GLint glFilter = filter == Filter::Linear ? GL_LINEAR : GL_NEAREST;
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, glFilter);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, glFilter);
    }
    return name.get();
}

void Texture::upload()
{
    if (picture.isEmpty() && !path.empty())
        picture = PicturesAhead::load(path).value_or(Picture());
    // Decided before restore() fills the picture, so that restored pixels are let go after
    // sending, like those from a file.
    bool keepsPicture = path.empty() && !picture.isEmpty();
    if (picture.isEmpty())
        picture.image = drawings::restore(*this);
    else
        picture.image.premultiply();

    glBindTexture(GL_TEXTURE_2D, name.generate());
    // OpenGL ES 2 requires clamping for textures whose sides aren't powers of two.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    send(picture);
    isFilterSent = false;
    // The whole image has just been sent, pasted rows included.
    endOfPastedRows = 0;
    if (!keepsPicture)
        picture = Picture();
}

}
