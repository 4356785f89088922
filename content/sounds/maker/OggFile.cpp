#include "content/sounds/maker/OggFile.h"

#include <vorbis/vorbisenc.h>

#include <fstream>

namespace {

void Write(std::ofstream& file, const ogg_page& page) {
    file.write(reinterpret_cast<const char*>(page.header), page.header_len);
    file.write(reinterpret_cast<const char*>(page.body), page.body_len);
}

}  // namespace

bool WriteOgg(const std::string& path, const Track& track) {
    std::ofstream file(path, std::ios::binary);
    vorbis_info info;
    vorbis_comment comment;
    vorbis_dsp_state state;
    vorbis_block block;
    ogg_stream_state stream;
    ogg_packet packet, comments, codes;
    ogg_page page;

    vorbis_info_init(&info);
    if (vorbis_encode_init_vbr(&info, 2, Track::Rate, track.quality) != 0) return false;
    vorbis_comment_init(&comment);
    vorbis_analysis_init(&state, &info);
    vorbis_block_init(&state, &block);
    ogg_stream_init(&stream, 1);

    vorbis_analysis_headerout(&state, &comment, &packet, &comments, &codes);
    for (ogg_packet* header : {&packet, &comments, &codes})
        ogg_stream_packetin(&stream, header);
    // What is heard begins on a page of its own.
    while (ogg_stream_flush(&stream, &page))
        Write(file, page);

    constexpr size_t Step = 4096;
    const std::vector<float2>& samples = track.samples;
    for (size_t from = 0; from < samples.size() + Step; from += Step) {
        const size_t count = std::min(Step, samples.size() - std::min(from, samples.size()));
        float** sides = vorbis_analysis_buffer(&state, Step);
        for (size_t i = 0; i < count; ++i) {
            sides[0][i] = samples[from + i].x;
            sides[1][i] = samples[from + i].y;
        }
        vorbis_analysis_wrote(&state, static_cast<int>(count));  // 0 says that this was all
        while (vorbis_analysis_blockout(&state, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            while (vorbis_bitrate_flushpacket(&state, &packet))
                ogg_stream_packetin(&stream, &packet);
        }
        while (ogg_stream_pageout(&stream, &page))
            Write(file, page);
    }

    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&state);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    file.close();
    return !file.fail();
}
