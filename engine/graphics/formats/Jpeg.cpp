#include "engine/graphics/formats/Jpeg.h"

#include <csetjmp>
#include <cstdio>

#include <jpeglib.h>

namespace engine {

namespace {

struct Decoder {
    jpeg_decompress_struct jpeg{};
    jpeg_error_mgr errors{};
    std::jmp_buf failure;

    ~Decoder() { jpeg_destroy_decompress(&jpeg); }
};

[[noreturn]] void fail(j_common_ptr jpeg)
{
    std::longjmp(static_cast<Decoder*>(jpeg->client_data)->failure, 1);
}

// The library only warns of a file that ends early, and would fill the rest with grey.
void failOnWarning(j_common_ptr jpeg, int level)
{
    if (level < 0)
        fail(jpeg);
}

// Reads up to the pixels, and them too when there is an image for them. The library leaves by a jump, so nothing with a
// destructor may live in this function across its calls.
bool read(Decoder& decoder, std::string_view file, Image* image)
{
    jpeg_decompress_struct& jpeg = decoder.jpeg;
    jpeg.err = jpeg_std_error(&decoder.errors);
    jpeg.client_data = &decoder;
    decoder.errors.error_exit = fail;
    decoder.errors.emit_message = failOnWarning;
    if (setjmp(decoder.failure))
        return false;

    jpeg_create_decompress(&jpeg);
    jpeg_mem_src(&jpeg, reinterpret_cast<const unsigned char*>(file.data()), file.size());
    jpeg_read_header(&jpeg, TRUE);
    if (jpeg.image_width > Image::LONGEST_SIDE || jpeg.image_height > Image::LONGEST_SIDE)
        return false;
    if (!image)
        return true;

    jpeg.out_color_space = JCS_EXT_RGBA;
    jpeg_start_decompress(&jpeg);
    *image = Image(static_cast<int>(jpeg.output_width), static_cast<int>(jpeg.output_height));
    while (jpeg.output_scanline < jpeg.output_height) {
        JSAMPROW row = image->getRow(static_cast<int>(jpeg.output_scanline));
        jpeg_read_scanlines(&jpeg, &row, 1);
    }
    return true;
}

}

bool isJpeg(std::string_view file)
{
    return file.starts_with("\xFF\xD8");
}

std::optional<Image> decodeJpeg(std::string_view file)
{
    Decoder decoder;
    Image image;
    if (!read(decoder, file, &image))
        return std::nullopt;
    image.setHasAlpha(false);
    return image;
}

std::optional<Size> measureJpeg(std::string_view file)
{
    constexpr std::string_view END_OF_IMAGE = "\xFF\xD9";
    Decoder decoder;
    if (file.rfind(END_OF_IMAGE) == file.npos || !read(decoder, file, nullptr))
        return std::nullopt;
    return Size(decoder.jpeg.image_width, decoder.jpeg.image_height);
}

}
