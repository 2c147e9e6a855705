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

enum class Kept { ALL_ROWS, LAST_ROW };

// The library leaves by a jump, so nothing with a destructor may live in this function across its calls.
bool decodeInto(Image& image, Decoder& decoder, std::string_view file, Kept kept)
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

    jpeg.out_color_space = JCS_EXT_RGBA;
    jpeg_start_decompress(&jpeg);
    const bool keepsAll = kept == Kept::ALL_ROWS;
    image = Image(static_cast<int>(jpeg.output_width), keepsAll ? static_cast<int>(jpeg.output_height) : 1);
    while (jpeg.output_scanline < jpeg.output_height) {
        JSAMPROW row = image.getRow(keepsAll ? static_cast<int>(jpeg.output_scanline) : 0);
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
    if (!decodeInto(image, decoder, file, Kept::ALL_ROWS))
        return std::nullopt;
    image.setHasAlpha(false);
    return image;
}

std::optional<Size> measureJpeg(std::string_view file)
{
    Decoder decoder;
    Image row;
    if (!decodeInto(row, decoder, file, Kept::LAST_ROW))
        return std::nullopt;
    return Size(decoder.jpeg.output_width, decoder.jpeg.output_height);
}

}
