#include "content/builder/drawing/Raster.h"

#include <fmt/core.h>
#include <librsvg/rsvg.h>

#include <cstdio>
#include <memory>
#include <stdexcept>

#include <jpeglib.h>

namespace content {

namespace {

constexpr int LARGEST_SIDE = 4096;
constexpr int JPEG_QUALITY = 90;

template <class Object, class Result, class Argument>
auto owned(Object* object, Result (*release)(Argument*))
{
    return std::unique_ptr<Object, decltype(release)>(object, release);
}

void render(const std::string& document, cairo_surface_t* surface, PixelSize size)
{
    // With the root as its home, a document may show any picture file.
    const auto root = owned(g_file_new_for_path("/drawing.svg"), g_object_unref);
    const auto stream =
        owned(g_memory_input_stream_new_from_data(document.data(), std::ssize(document), nullptr), g_object_unref);
    GError* error = nullptr;
    const auto handle =
        owned(rsvg_handle_new_from_stream_sync(stream.get(), root.get(), RSVG_HANDLE_FLAG_UNLIMITED, nullptr, &error),
            g_object_unref);
    const auto context = owned(cairo_create(surface), cairo_destroy);
    const RsvgRectangle viewport{ 0, 0, double(size.width), double(size.height) };
    if (!handle || !rsvg_handle_render_document(handle.get(), context.get(), &viewport, &error))
        throw std::runtime_error(owned(error, g_error_free)->message);
    cairo_surface_flush(surface);
}

std::string encodePng(cairo_surface_t* surface)
{
    std::string bytes;
    const auto append = [](void* to, const unsigned char* data, unsigned length) {
        static_cast<std::string*>(to)->append(reinterpret_cast<const char*>(data), length);
        return CAIRO_STATUS_SUCCESS;
    };
    if (cairo_surface_write_to_png_stream(surface, append, &bytes) != CAIRO_STATUS_SUCCESS)
        throw std::runtime_error("can't encode the picture");
    return bytes;
}

std::string encodeJpeg(cairo_surface_t* surface, PixelSize size)
{
    jpeg_error_mgr errors{};
    jpeg_compress_struct jpeg{ .err = jpeg_std_error(&errors) };
    jpeg_create_compress(&jpeg);
    unsigned char* buffer = nullptr;
    unsigned long length = 0;
    jpeg_mem_dest(&jpeg, &buffer, &length);
    jpeg.image_width = size.width;
    jpeg.image_height = size.height;
    jpeg.input_components = 4;
    jpeg.in_color_space = JCS_EXT_BGRX;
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

}

std::string rasterize(const std::string& elements, PixelSize size, const std::string& fileName)
{
    if (std::min(size.width, size.height) < 1 || std::max(size.width, size.height) > LARGEST_SIDE)
        throw std::runtime_error(fmt::format("{} can't be {}x{} pixels", fileName, size.width, size.height));

    const auto surface =
        owned(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, size.width, size.height), cairo_surface_destroy);
    const std::string document =
        fmt::format(R"(<svg xmlns="http://www.w3.org/2000/svg" width="{}" height="{}" stroke-linejoin="round" )"
                    R"(stroke-linecap="round" color-interpolation-filters="sRGB">{}</svg>)",
            size.width, size.height, elements);
    render(document, surface.get(), size);
    return fileName.ends_with(".jpg") ? encodeJpeg(surface.get(), size) : encodePng(surface.get());
}

PixelSize measurePicture(const std::string& path)
{
    PixelSize size;
    if (!gdk_pixbuf_get_file_info(path.c_str(), &size.width, &size.height))
        throw std::runtime_error(path + " is no picture");
    return size;
}

}
