/*
 * Turns SVG elements into the bytes of PNG or JPEG files. A single picture is one document drawn
 * on a Cairo surface; a sheet draws each patch on a surface of its own and then copies it to its
 * place. Both get their surfaces from newSurface, which checks the size, and end in encode, which
 * picks the format by the file name. Encoding has to come last, since the PNG writer changes the
 * pixels.
 */
#include "content/builder/drawing/Raster.h"

#include <fmt/core.h>
#include <librsvg/rsvg.h>

#include <cstdio>
#include <memory>
#include <stdexcept>

#include <jpeglib.h>
#include <png.h>

namespace content {

namespace {

constexpr int LARGEST_SIDE = 4096;
constexpr int JPEG_QUALITY = 90;
constexpr int PNG_EFFORT = 6; // of 9

// The release function's argument has a type of its own here because g_object_unref takes a void
// pointer whatever the object is. A null object is never released.
template <class Object, class Result, class Argument>
auto owned(Object* object, Result (*release)(Argument*))
{
    return std::unique_ptr<Object, decltype(release)>(object, release);
}

void render(const std::string& document, cairo_surface_t* surface, PixelSize size)
{
    // With the root as its home, a document may show any picture file.
    const auto root = owned(g_file_new_for_path("/drawing.svg"), g_object_unref);
    // The stream reads the string's bytes in place and doesn't free them, so the document must
    // outlive it.
    const auto stream =
        owned(g_memory_input_stream_new_from_data(document.data(), std::ssize(document), nullptr), g_object_unref);
    GError* error = nullptr;
    const auto handle =
        owned(rsvg_handle_new_from_stream_sync(stream.get(), root.get(), RSVG_HANDLE_FLAG_UNLIMITED, nullptr, &error),
            g_object_unref);
    const auto context = owned(cairo_create(surface), cairo_destroy);
    const RsvgRectangle viewport{ 0, 0, double(size.width), double(size.height) };
    // A null handle must not reach the renderer. Either failure fills the error, whose message the
    // exception copies before its owner frees it.
    if (!handle || !rsvg_handle_render_document(handle.get(), context.get(), &viewport, &error))
        throw std::runtime_error(owned(error, g_error_free)->message);
}

// Cairo keeps colours multiplied by their alpha; a PNG doesn't.
__attribute__((no_sanitize("address", "undefined"))) void undoPremultiplication(unsigned char* row, int width)
{
    // Half of alpha is added to round to the nearest: 64 at alpha 128 becomes (16320 + 64) / 128 =
    // 128. Alpha 0 would divide by zero, and 255 changes nothing.
    for (unsigned char* pixel = row; pixel != row + width * 4; pixel += 4) {
        const unsigned alpha = pixel[3];
        for (int channel = 0; channel < 3 && alpha != 0 && alpha != 255; ++channel)
            pixel[channel] = static_cast<unsigned char>((pixel[channel] * 255 + alpha / 2) / alpha);
    }
}

// Cairo's own writer tries every filter on every row, which takes longer than the drawing. The surface is spoilt.
std::string encodePng(cairo_surface_t* surface, PixelSize size)
{
    std::string bytes;
    png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr);
    png_infop info = png_create_info_struct(png);
    const auto append = [](png_structp from, png_bytep data, size_t length) {
        static_cast<std::string*>(png_get_io_ptr(from))->append(reinterpret_cast<const char*>(data), length);
    };
    png_set_write_fn(png, &bytes, append, [](png_structp) {});
    png_set_IHDR(png, info, size.width, size.height, 8, PNG_COLOR_TYPE_RGB_ALPHA, PNG_INTERLACE_NONE,
        PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
    png_set_filter(png, PNG_FILTER_TYPE_BASE, PNG_FILTER_NONE);
    png_set_compression_level(png, PNG_EFFORT);
    png_write_info(png, info);
    // On a little-endian machine Cairo's pixels lie in memory as blue, green, red, alpha.
    png_set_bgr(png);
    for (int y = 0; y < size.height; ++y) {
        unsigned char* row = cairo_image_surface_get_data(surface) + y * cairo_image_surface_get_stride(surface);
        undoPremultiplication(row, size.width);
        png_write_row(png, row);
    }
    png_write_end(png, info);
    png_destroy_write_struct(&png, &info);
    return bytes;
}

std::string encodeJpeg(cairo_surface_t* surface, PixelSize size)
{
    jpeg_error_mgr errors{};
    jpeg_compress_struct jpeg{ .err = jpeg_std_error(&errors) };
    jpeg_create_compress(&jpeg);
    unsigned char* buffer = nullptr;
    unsigned long length = 0;
    // Given a null buffer, libjpeg allocates its own and may replace it as it grows, so pointer
    // and length are final only after jpeg_finish_compress.
    jpeg_mem_dest(&jpeg, &buffer, &length);
    jpeg.image_width = size.width;
    jpeg.image_height = size.height;
    jpeg.input_components = 4;
    // The fourth byte is skipped, so alpha is lost and an empty pixel comes out black.
    jpeg.in_color_space = JCS_EXT_BGRX;
    // The defaults depend on the input colour space and reset the quality, hence this order.
    jpeg_set_defaults(&jpeg);
    jpeg_set_quality(&jpeg, JPEG_QUALITY, true);

    jpeg_start_compress(&jpeg, true);
    for (int y = 0; y < size.height; ++y) {
        JSAMPROW row = cairo_image_surface_get_data(surface) + y * cairo_image_surface_get_stride(surface);
        jpeg_write_scanlines(&jpeg, &row, 1);
    }
    jpeg_finish_compress(&jpeg);
    jpeg_destroy_compress(&jpeg);
    return { reinterpret_cast<const char*>(owned(buffer, std::free).get()), length };
}

auto newSurface(PixelSize size, const std::string& fileName)
{
    if (std::min(size.width, size.height) < 1 || std::max(size.width, size.height) > LARGEST_SIDE)
        throw std::runtime_error(fmt::format("{} can't be {}x{} pixels", fileName, size.width, size.height));
    return owned(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, size.width, size.height), cairo_surface_destroy);
}

auto drawSurface(const std::string& elements, PixelSize size, const std::string& fileName)
{
    auto surface = newSurface(size, fileName);
    // Elements inherit the round joins and ends and the sRGB filters unless they set their own.
    const std::string document =
        fmt::format(R"(<svg xmlns="http://www.w3.org/2000/svg" width="{}" height="{}" stroke-linejoin="round" )"
                    R"(stroke-linecap="round" color-interpolation-filters="sRGB">{}</svg>)",
            size.width, size.height, elements);
    render(document, surface.get(), size);
    return surface;
}

std::string encode(cairo_surface_t* surface, PixelSize size, const std::string& fileName)
{
    // The encoders read the pixels directly, so pending drawing must reach them first.
    cairo_surface_flush(surface);
    return fileName.ends_with(".jpg") ? encodeJpeg(surface, size) : encodePng(surface, size);
}

}

std::string rasterize(const std::string& elements, PixelSize size, const std::string& fileName)
{
    return encode(drawSurface(elements, size, fileName).get(), size, fileName);
}

std::string rasterizeSheet(const std::vector<Patch>& patches, PixelSize size, const std::string& fileName)
{
    const auto sheet = newSurface(size, fileName);
    const auto context = owned(cairo_create(sheet.get()), cairo_destroy);
    for (const Patch& patch : patches) {
        // The context keeps its own reference to the patch's surface, so the temporary owner may
        // go at the end of this statement.
        cairo_set_source_surface(
            context.get(), drawSurface(patch.elements, patch.size, fileName).get(), patch.x, patch.y);
        // Beyond its edges the patch repeats its border pixels: a 10x10 patch at 2,2 thus fills
        // 14x14 pixels from 0,0.
        cairo_pattern_set_extend(cairo_get_source(context.get()), CAIRO_EXTEND_PAD);
        cairo_rectangle(context.get(), patch.x - PATCH_BLEED, patch.y - PATCH_BLEED, patch.size.width + 2 * PATCH_BLEED,
            patch.size.height + 2 * PATCH_BLEED);
        cairo_fill(context.get());
    }
    return encode(sheet.get(), size, fileName);
}

PixelSize measurePicture(const std::string& path)
{
    PixelSize size;
    if (!gdk_pixbuf_get_file_info(path.c_str(), &size.width, &size.height))
        throw std::runtime_error(path + " is no picture");
    return size;
}

}
