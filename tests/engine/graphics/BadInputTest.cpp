/*
 * Feeds damaged, impossible and foreign files to the loaders of pictures, sheets, fonts and
 * particles. A File couples bytes with a Loader, a plain function that turns a path into a node;
 * BadInput writes the bytes to a temporary folder, calls the loader and judges the result. A
 * refusal means null and a single log line that names the culprit. Pictures whose pixels turn out
 * spoilt late, and files that survive random damage, go on to be drawn.
 */
#include "engine/files/Files.h"
#include "engine/graphics/SpriteFrameCache.h"
#include "engine/graphics/formats/Png.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/text/Label.h"
#include "tests/engine/graphics/CompressedFiles.h"
#include "tests/engine/graphics/Drawing.h"
#include "tests/engine/graphics/Samples.h"
#include "tests/support/LogCapture.h"

#include <GLES2/gl2.h>

#include <png.h>
#include <zlib.h>

using namespace engine;

namespace {

using Loader = Ref<Node> (*)(const std::string& path);

Ref<Node> loadPicture(const std::string& path)
{
    return Sprite::create(path);
}

Ref<Node> loadSheet(const std::string& path)
{
    return SpriteFrameCache::getInstance().addSheet(path) ? Sprite::createWithFrameName("trimmed.png") : nullptr;
}

Ref<Node> loadBitmapFont(const std::string& path)
{
    return Label::createWithBitmapFont("Va b\n字。", path);
}

Ref<Node> loadTrueTypeFont(const std::string& path)
{
    return Label::createWithTrueTypeFont("Va", path, 20);
}

Ref<Node> loadParticles(const std::string& path)
{
    return ParticleSystem::create(path);
}

// The text to replace must occur in the file: otherwise find gives npos and replace throws. Just
// the first occurrence changes.
std::string replaced(std::string_view sound, std::string_view from, std::string_view to)
{
    return std::string(sound).replace(sound.find(from), from.size(), to);
}

// Overwrites the content of a chunk and its checksum, which then holds nothing against the file.
std::string withSoundChunk(std::string png, std::string_view kind, size_t place, std::string_view content)
{
    // A PNG chunk is a 4-byte length, its kind, its content and a checksum over kind and content.
    // The 13 bytes of IHDR thus put the checksum 4 + 13 = 17 bytes after the start of the kind.
    const size_t start = png.find(kind);
    const auto* bytes = reinterpret_cast<const Bytef*>(png.data());
    const size_t checksum = start + kind.size() + png_get_uint_32(bytes + start - 4);
    // Replaces as many bytes as it writes, so the string keeps its buffer and the pointer taken
    // above stays valid. The new content has to fit into the chunk.
    png.replace(start + kind.size() + place, content.size(), content);
    png_save_uint_32(reinterpret_cast<Bytef*>(&png[checksum]), crc32(0, bytes + start, checksum - start));
    return png;
}

std::string jpegOfTheLargestSize(std::string jpeg)
{
    // Marker, length and precision take 2 + 2 + 1 bytes; height and width follow with two bytes
    // each and both become 0xFF10, which is 65,296.
    constexpr size_t SIZE_IN_FRAME_HEADER = 5;
    return jpeg.replace(jpeg.find("\xFF\xC0") + SIZE_IN_FRAME_HEADER, 4, "\xFF\x10\xFF\x10");
}

class BadInput : public Drawing {
protected:
    struct File {
        std::string name;
        // Without a value no file is written, and the loader gets a path that leads nowhere.
        std::optional<std::string> bytes;
        Loader load;
    };

    // The sheet, the font and the particles among the sound files refer to this picture by name.
    BadInput() { folder.write("page.png", png); }

    // Each under a name of its own, past the caches.
    Ref<Node> load(const File& file)
    {
        // The number goes in front, as in "1sheet.plist", so the ending stays and a log line with
        // the path still contains the plain name.
        std::string name = std::to_string(++loaded) + file.name;
        return file.load(file.bytes ? folder.write(name, *file.bytes) : folder.path(name));
    }

    void expectRefusal(const File& file, const std::string& culprit)
    {
        support::LogCapture log;
        EXPECT_EQ(load(file), nullptr) << file.name;
        // Matches a list of exactly one line, so a second complaint about the same file fails as
        // well.
        EXPECT_THAT(log.lines(), testing::ElementsAre(testing::HasSubstr(culprit))) << file.name;
    }

    // This and jpeg must stay above soundFiles, whose initializer copies them: members are
    // initialized in the order of their declaration.
    std::string png = *encodePng(fourColors(40, 40));
    std::string jpeg = files::read(sampleFile("common/bg/0020.jpg")).value();
    const std::vector<File> soundFiles = {
        { "sheet.plist", std::string(samples::SHEET), loadSheet },
        { "font.fnt", std::string(samples::FONT), loadBitmapFont },
        { "particles.plist", std::string(samples::PARTICLES), loadParticles },
        { "picture.png", png, loadPicture },
        { "picture.jpg", jpeg, loadPicture },
        { "picture.ktx", samples::ktx({ samples::ETC1_IN_KTX }), loadPicture },
        { "picture.pvr", samples::pvr({ samples::ETC1_IN_PVR }), loadPicture },
        { "font.ttf", files::read(sampleFile("fonts/default.ttf")).value(), loadTrueTypeFont },
    };
    int loaded = 0;
};

TEST_F(BadInput, AMissingEmptyCutOrForeignFileGivesNullAndOneLine)
{
    for (const auto& [name, bytes, loader] : soundFiles) {
        // The sound file has to load first, or the refusals below would prove nothing.
        EXPECT_NE(load({ name, bytes, loader }), nullptr) << name;
        expectRefusal({ name, std::nullopt, loader }, name);
        expectRefusal({ name, "", loader }, name);
        expectRefusal({ name, std::string(500, '\xFF'), loader }, name);
        for (size_t length : { size_t(20), bytes->size() / 2 })
            expectRefusal({ name, bytes->substr(0, length), loader }, name);
    }
}

TEST_F(BadInput, ImpossibleContentsGiveNullAndOneLine)
{
    std::string deep = "<plist><dict>";
    for (int level = 0; level < 50'000; ++level)
        deep += "<key>frames</key><dict>";
    // One more round than above, to close the outer dict too. A reader that calls itself for every
    // level could run out of stack here.
    for (int level = 0; level <= 50'000; ++level)
        deep += "</dict>";

    constexpr uint32_t PVRTC_IN_PVR = 3; // which no graphics card of a test machine reads
    const std::string pvr = samples::pvr({ samples::ETC1_IN_PVR });
    // Each file breaks one thing and is otherwise sound. In huge.png the second byte of the height
    // turns 40 into 0x0F0028, which is 983,080 rows, under a valid checksum; in checksum.png the
    // content changes but the checksum doesn't. The sides of huge.ktx multiply to 2^62 pixels,
    // which is 0 in 32 bits, so a size computed that narrowly would look harmless.
    const File FILES[] = {
        { "huge.png", withSoundChunk(png, "IHDR", 5, "\x0F"), loadPicture },
        { "huge.jpg", jpegOfTheLargestSize(jpeg), loadPicture },
        { "checksum.png", std::string(png).replace(png.find("IDAT") + 8, 4, "oops"), loadPicture },
        { "huge.ktx", samples::ktx({ samples::ETC1_IN_KTX, 1u << 31, 1u << 31 }), loadPicture },
        { "flat.ktx", samples::ktx({ samples::ETC1_IN_KTX, 8, 0 }), loadPicture },
        { "levels.ktx", samples::ktx({ samples::ETC1_IN_KTX, 8, 8, ~0u }), loadPicture },
        { "keys.pvr", std::string(pvr).replace(pvr.size() - 40, 4, "\xFF\xFF\xFF\xFF"), loadPicture },
        { "pixels.ktx", samples::ktx({ GL_RGBA }), loadPicture },
        { "foreign.pvr", samples::pvr({ PVRTC_IN_PVR }), loadPicture },
        { "deep.plist", deep + "</plist>", loadSheet },
        { "negative.plist", replaced(samples::SHEET, "{40,20}", "{-40,20}"), loadSheet },
        { "nan.plist", replaced(samples::SHEET, "{40,20}", "{nan,20}"), loadSheet },
        { "page.fnt", replaced(samples::FONT, "page=0", "page=7"), loadBitmapFont },
        { "overflow.fnt", replaced(samples::FONT, "width=10", "width=99999999999"), loadBitmapFont },
        { "flat.fnt", replaced(samples::FONT, "lineHeight=20", "lineHeight=0"), loadBitmapFont },
        { "swarm.plist", replaced(samples::PARTICLES, ">10<", ">999999999<"), loadParticles },
        { "lifeless.plist", replaced(samples::PARTICLES, "<real>1<", "<real>0<"), loadParticles },
    };
    for (const File& file : FILES)
        expectRefusal(file, file.name);
}

TEST_F(BadInput, PixelsThatOnlyTheirDecodingFindsSpoiltAreLeftOut)
{
    std::string spoiltJpeg = jpeg;
    // FF D9 is the marker for the end of a JPEG. The header stays sound, so the size is known
    // before the pixels are found to stop halfway.
    spoiltJpeg.replace(jpeg.size() / 2, 4, "\xFF\xD9oo");
    const File SPOILT[] = {
        { "spoilt.png", withSoundChunk(png, "IDAT", 0, "oops"), loadPicture },
        { "spoilt.jpg", spoiltJpeg, loadPicture },
    };
    for (const File& file : SPOILT) {
        support::LogCapture log;
        stage.add(block({ 0, 0, 40, 40 }, GREEN));
        put(load(file));
        // The block lies behind the picture, so its green shows that nothing of the spoilt pixels
        // was drawn.
        EXPECT_EQ(colorAt({ 5, 30 }), GREEN) << file.name;
        EXPECT_THAT(log.lines(), testing::ElementsAre(testing::HasSubstr(file.name)));
    }
}

TEST_F(BadInput, AMissingPictureIsNamedAndLookedForOnlyBesideItsFile)
{
    // The first three sound files are those that refer to page.png. The folder part "../" must be
    // dropped, so the log names gone.png in the folder of the file itself.
    for (const auto& [name, bytes, loader] : std::span(soundFiles).first(3))
        expectRefusal({ name, replaced(*bytes, "page.png", "../gone.png"), loader }, folder.path("gone.png"));
}

TEST_F(BadInput, WhateverLoadsAfterRandomDamageCanBeDrawn)
{
    constexpr std::string_view TROUBLE[] = { "-", "999999999", "1e-44", "1e38", "\n", "\"", "<", "=", " ", "\xFF" };
    support::LogCapture quiet;
    // The fixed seed lets a failing round be met again in the next run.
    std::mt19937 random(1);
    int survivors = 0;
    for (const File& sound : std::span(soundFiles).first(4)) {
        for (int round = 0; round < 400; ++round) {
            File file = sound;
            size_t at = random() % file.bytes->size();
            // Odd rounds move on to the next digit, since damaged numbers get further than damaged
            // syntax. With no digit left the place becomes the end of the file, where replace
            // appends.
            if (round % 2)
                at = std::min(file.bytes->find_first_of("0123456789", at), file.bytes->size());
            // Takes out 0 to 2 bytes, so the trouble may be inserted as well as put in place of
            // something.
            file.bytes->replace(at, random() % 3, TROUBLE[random() % std::size(TROUBLE)]);
            if (auto node = load(file)) {
                // A node that loaded must also stand being updated and drawn, where odd numbers
                // would first do harm.
                stage.add(node)->update(0.4f);
                stage.step(2);
                node->removeFromParent();
                ++survivors;
            }
        }
    }
    // Of 1600 files more than 100 must load, or the drawing above would hardly be tested.
    EXPECT_GT(survivors, 100);
}

}
