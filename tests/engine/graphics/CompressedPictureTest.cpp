/*
 * Checks compressed pictures from file to screen. The drawing tests write the same four-coloured
 * blocks in several file layouts and compare the colours on the stage, also after the graphics
 * context is lost and after loading in the background. Formats that a test machine can't draw are
 * checked one step earlier, by what readCompressed finds in the bytes.
 */
#include "engine/graphics/Renderer.h"
#include "engine/graphics/TextureCache.h"
#include "engine/graphics/formats/CompressedImage.h"
#include "engine/graphics/gl/Name.h"
#include "tests/engine/graphics/CompressedFiles.h"
#include "tests/engine/graphics/Drawing.h"
#include "tests/support/LogCapture.h"
#include "tests/support/Pump.h"

#include <GLES2/gl2.h>
#include <GLES2/gl2ext.h>

using namespace engine;
using namespace samples;
using testing::ElementsAre;

namespace {

// The same file as a machine with the other byte order writes it.
std::string withWordsSwapped(std::string ktx)
{
    constexpr size_t SIGNATURE_BYTES = 12;
    // Turns round the 16 words between the signature and the blocks, the size of the block data
    // included. The blocks are left out because they are bytes, not words. The end is found from
    // the length of ETC1_BLOCKS, so the file must end with exactly those.
    for (size_t place = SIGNATURE_BYTES; place < ktx.size() - ETC1_BLOCKS.size(); place += sizeof(uint32_t))
        std::reverse(&ktx[place], &ktx[place] + sizeof(uint32_t));
    return ktx;
}

class CompressedPictures : public Drawing {};

TEST_F(CompressedPictures, AreDrawnWhateverFileHoldsThemAndAgainAfterALostContext)
{
    // Below 8 by 8 come levels of 4, 2 and 1 pixels a side. Each still takes a whole block of 8
    // bytes, and in KTX a 4-byte word besides: 24 and 36 bytes.
    const std::string pvrLevels(3 * 8, '\0');
    const std::string ktxLevels(3 * (8 + sizeof(uint32_t)), '\0');
    const std::pair<const char*, std::string> FILES[] = {
        { "ktx", ktx({ ETC1_IN_KTX }) },
        { "ktx with levels", ktx({ .format = ETC1_IN_KTX, .levels = 4 }) + ktxLevels },
        { "ktx of the other byte order", withWordsSwapped(ktx({ ETC1_IN_KTX })) },
        { "pvr", pvr({ ETC1_IN_PVR }) },
        { "pvr with levels", pvr({ .format = ETC1_IN_PVR, .levels = 4 }) + pvrLevels },
        { "old pvr", oldPvr({ ETC1_IN_OLD_PVR }) },
    };
    for (const auto& [name, bytes] : FILES) {
        // The names end in .png whatever the bytes are, so the kind of file has to be told from
        // its content.
        const auto sprite = put(Sprite::create(folder.write(std::string(name) + ".png", bytes)));
        for (int time = 0; time < 2; ++time) {
            // The y axis points up: the upper half of the picture, red and green, is at y = 6 and
            // the lower half at y = 2.
            EXPECT_THAT(colorsAt({ { 2, 6 }, { 6, 6 }, { 2, 2 }, { 6, 2 } }),
                ElementsAre(IsAbout(RED), IsAbout(GREEN), IsAbout(BLUE), IsAbout(WHITE)))
                << name;
            // After the first look this makes the second one depend on the texture being built
            // again. After the second, the next file starts in a new context.
            gl::contextChanged();
        }
        sprite->removeFromParent();
    }
}

TEST_F(CompressedPictures, LoadInTheBackgroundToo)
{
    Renderer::getInstance().setRasterizing(true);
    stage.step();
    const std::string path = folder.write("sky.png", ktx({ ETC1_IN_KTX }));
    Ref<Texture> loaded;
    // The callback keeps a counted reference, so the texture is still there when the sprite is
    // made from it.
    TextureCache::getInstance().loadAsync(path, [&](Texture* texture) { loaded = texture; });
    ASSERT_TRUE(support::pumpUntil([&] { return loaded != nullptr; }));
    put(Sprite::createWithTexture(loaded));
    EXPECT_THAT(colorAt({ 2, 6 }), IsAbout(RED));
}

TEST_F(CompressedPictures, HaveNoPixelsToAskForWhichIsNoFault)
{
    support::LogCapture log;
    // There is no image to return, as the pixels exist just as blocks for the graphics card, but
    // the file is sound and so the log must stay empty.
    EXPECT_FALSE(Image::load(folder.write("button.png", pvr({ ETC1_IN_PVR }))));
    EXPECT_THAT(log.lines(), testing::IsEmpty());
}

// No graphics card of a test machine draws these.
TEST(CompressedImage, KnowsTheFormatsOfPhones)
{
    struct Case {
        // The builder from CompressedFiles.h that wraps the blocks, so one loop serves all three
        // layouts.
        std::string (*file)(const Compressed& picture);
        uint32_t number;
        unsigned format;
        uint32_t bitsPerPixel;
    };
    constexpr Case CASES[] = {
        { pvr, 0, GL_COMPRESSED_RGB_PVRTC_2BPPV1_IMG, 2 },
        { pvr, 1, GL_COMPRESSED_RGBA_PVRTC_2BPPV1_IMG, 2 },
        { pvr, 2, GL_COMPRESSED_RGB_PVRTC_4BPPV1_IMG, 4 },
        { pvr, 3, GL_COMPRESSED_RGBA_PVRTC_4BPPV1_IMG, 4 },
        { oldPvr, 0x8018, GL_COMPRESSED_RGBA_PVRTC_2BPPV1_IMG, 2 },
        { oldPvr, 0x8019, GL_COMPRESSED_RGBA_PVRTC_4BPPV1_IMG, 4 },
        { ktx, GL_ATC_RGB_AMD, GL_ATC_RGB_AMD, 4 },
        { ktx, GL_ATC_RGBA_EXPLICIT_ALPHA_AMD, GL_ATC_RGBA_EXPLICIT_ALPHA_AMD, 8 },
        { ktx, GL_ATC_RGBA_INTERPOLATED_ALPHA_AMD, GL_ATC_RGBA_INTERPOLATED_ALPHA_AMD, 8 },
    };
    for (const auto& [fileOf, number, format, bitsPerPixel] : CASES) {
        // 64 by 32 are 2048 pixels: 512 bytes at 2 bits each, 1024 at 4 and 2048 at 8. A wrong bit
        // count would thus ask for a wrong number of bytes.
        const std::string blocks(64 * 32 * bitsPerPixel / 8, 'b');
        const std::string file = fileOf({ number, 64, 32, 1, blocks });
        const auto image = readCompressed(file);
        ASSERT_TRUE(image) << number;
        EXPECT_EQ(image->size, Size(64, 32)) << number;
        EXPECT_EQ(image->format, format) << number;
        EXPECT_EQ(image->blocks, blocks) << number;
        // A single missing byte must be noticed, or blocks would be read past the end of the file.
        EXPECT_FALSE(readCompressed(std::string_view(file).substr(0, file.size() - 1))) << number;
    }
}

}
