/*
 * Encodes mono float samples into an Ogg Vorbis stream held in a string. The constructor sets up
 * libvorbis and writes the headers, and each add takes samples through analysis blocks, packets
 * and pages, appending finished pages to one growing string. encodeVorbis has to end with an empty
 * add, which lets the encoder finish its last blocks and mark the end of the stream.
 */
#include "content/builder/sounds/Vorbis.h"

#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <stdexcept>

namespace content {

namespace {

constexpr float QUALITY = 0.5f;
constexpr size_t SAMPLES_AT_A_TIME = 4096;
constexpr int STREAM_NUMBER = 1; // fixed, so that the same samples give the same bytes

class Encoder {
public:
    explicit Encoder(int sampleRate)
    {
        vorbis_info_init(&info);
        if (vorbis_encode_init_vbr(&info, 1, sampleRate, QUALITY) != 0)
            throw std::runtime_error("Vorbis can't encode this sample rate");
        vorbis_analysis_init(&state, &info);
        vorbis_block_init(&state, &block);
        ogg_stream_init(&stream, STREAM_NUMBER);

        vorbis_comment noComments{};
        ogg_packet headers[3];
        vorbis_analysis_headerout(&state, &noComments, &headers[0], &headers[1], &headers[2]);
        for (ogg_packet& header : headers)
            ogg_stream_packetin(&stream, &header);
        // A flush forces the headers out even if they don't fill a page, so the audio begins on a
        // page of its own, as Ogg Vorbis demands.
        takePages(ogg_stream_flush);
    }

    ~Encoder()
    {
        // Block and state refer to the info, so it is cleared last.
        ogg_stream_clear(&stream);
        vorbis_block_clear(&block);
        vorbis_dsp_clear(&state);
        vorbis_info_clear(&info);
    }

    // No samples mark the end.
    void add(std::span<const float> samples)
    {
        std::ranges::copy(samples, vorbis_analysis_buffer(&state, int(samples.size()))[0]);
        vorbis_analysis_wrote(&state, int(samples.size()));
        while (vorbis_analysis_blockout(&state, &block) == 1) {
            ogg_packet packet;
            vorbis_analysis(&block, &packet);
            ogg_stream_packetin(&stream, &packet);
            // Gives only pages that are full or end the stream; other packets wait here for later
            // ones.
            takePages(ogg_stream_pageout);
        }
    }

    std::string bytes;

private:
    void takePages(int (*takePage)(ogg_stream_state*, ogg_page*))
    {
        for (ogg_page page; takePage(&stream, &page) != 0;) {
            bytes.append(reinterpret_cast<const char*>(page.header), page.header_len);
            bytes.append(reinterpret_cast<const char*>(page.body), page.body_len);
        }
    }

    vorbis_info info;
    vorbis_dsp_state state;
    vorbis_block block;
    ogg_stream_state stream;
};

}

std::string encodeVorbis(std::span<const float> samples, int sampleRate)
{
    Encoder encoder(sampleRate);
    // 10000 samples go in as 4096, 4096 and 1808. A piece is never empty, which would end the
    // stream too early.
    for (size_t done = 0; done < samples.size(); done += SAMPLES_AT_A_TIME)
        encoder.add(samples.subspan(done, std::min(SAMPLES_AT_A_TIME, samples.size() - done)));
    encoder.add({});
    // A member isn't moved on return by itself, so without the move all bytes would be copied.
    return std::move(encoder.bytes);
}

}
