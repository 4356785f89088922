/*
 * Makes recordings and reads samples from them, whether they are kept as Vorbis bytes or as plain
 * samples. Packaged leaves long pieces packed and unpacks the others at once, by running a
 * RecordingReader over the packed form and handing the samples to Of. A reader picks its way by
 * whether the recording has Vorbis bytes: through a decoder of its own, or by the index next. It
 * shares ownership of the recording, since the decoder reads that recording's bytes in place.
 */
#include "engine/sound/Recording.h"

#include "engine/base/Log.h"
#include "engine/base/Resources.h"

#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <cstdio>

namespace {

constexpr double LongPiece = 10;  // seconds

}  // namespace

// A Vorbis file that lies in memory.
struct VorbisFile {
    // The bytes are not copied, so they must outlive this object. Mode "r" never writes to them,
    // which allows the const_cast.
    explicit VorbisFile(const std::vector<uint8_t>& bytes) {
        FILE* memory = fmemopen(const_cast<uint8_t*>(bytes.data()), bytes.size(), "r");
        if (!memory) return;
        open = ov_open_callbacks(memory, &file, nullptr, 0, OV_CALLBACKS_DEFAULT) == 0;
        // A failed open leaves the stream to the caller, while after a good one ov_clear closes
        // it.
        if (!open) std::fclose(memory);
    }
    ~VorbisFile() {
        if (open) ov_clear(&file);
    }
    VorbisFile(const VorbisFile&) = delete;
    VorbisFile& operator=(const VorbisFile&) = delete;

    OggVorbis_File file{};
    bool open = false;
};

Recording::Made Recording::Of(std::string name, SoundData data) {
    // The samples of all channels are counted together: 88200 of them in 2 channels at rate 44100
    // are 44100 frames, or 1 second.
    const double frames = static_cast<double>(data.samples.size()) / data.channels;
    const double length = frames / data.rate;
    return std::make_shared<Recording>(Recording{std::move(name), std::move(data), {}, length});
}

Recording::Made Recording::Packaged(std::string path) {
    auto bytes = Resources::Bytes(path);
    if (!bytes) return nullptr;
    VorbisFile opened(*bytes);
    const vorbis_info* info = opened.open ? ov_info(&opened.file, -1) : nullptr;
    if (!info || info->channels > 2) {
        Log::Warning("[Sound] " + path + " is no Ogg Vorbis file with one or two channels");
        return nullptr;
    }

    auto packed = std::make_shared<Recording>();
    packed->name = std::move(path);
    packed->data.rate = static_cast<int>(info->rate);
    packed->data.channels = info->channels;
    // Moving hands over the buffer without copying it, so opened, which points into it, can still
    // be asked for length and frames below.
    packed->vorbis = std::move(*bytes);
    packed->length = ov_time_total(&opened.file, -1);
    if (packed->length > LongPiece) return packed;

    SoundData data = packed->data;
    const auto frames = static_cast<size_t>(ov_pcm_total(&opened.file, -1));
    data.samples = RecordingReader(packed).Read(frames * data.channels);
    return Of(packed->name, std::move(data));
}

RecordingReader::RecordingReader(std::shared_ptr<const Recording> recording, double start)
    : recording(std::move(recording)) {
    if (!this->recording->vorbis.empty())
        file = std::make_unique<VorbisFile>(this->recording->vorbis);
    if (start > 0) Seek(start);
}

RecordingReader::~RecordingReader() = default;

std::vector<int16_t> RecordingReader::Read(size_t count, bool loop) {
    std::vector<int16_t> samples(count);
    size_t have = 0;
    // A read of 0 means the end. With 3 samples, a count of 7 and loop set, the reads give 3, 0,
    // 3, 0, 1, with a Seek after each 0. Two zeros in a row end the loop, and got starts at 1 so
    // that the first read does not count as the second zero.
    for (size_t got = 1; have < count; have += got) {
        const bool justBegun = got == 0;
        got = ReadSome(std::span(samples).subspan(have));
        if (got > 0) continue;
        if (!loop || justBegun) break;  // there may be nothing in it at all
        Seek(0);
    }
    samples.resize(have);
    return samples;
}

size_t RecordingReader::ReadSome(std::span<int16_t> to) {
    if (file) {
        const auto size = static_cast<int>(to.size_bytes());
        const long read = ov_read(
            &file->file, reinterpret_cast<char*>(to.data()), size, 0, sizeof(int16_t), 1, nullptr);
        return static_cast<size_t>(std::max(read, 0l)) / sizeof(int16_t);
    }
    const std::span all = recording->data.samples;
    // next must not pass the end, or the subtraction would wrap around. Seek clamps it for that
    // reason.
    const std::span part = all.subspan(next, std::min(to.size(), all.size() - next));
    std::ranges::copy(part, to.begin());
    next += part.size();
    return part.size();
}

void RecordingReader::Seek(double seconds) {
    const SoundData& data = recording->data;
    // A frame has one sample per channel: 0.5 seconds at rate 44100 is frame 22050, which is index
    // 44100 in stereo samples, while ov_pcm_seek takes the frame itself.
    const auto frame = static_cast<size_t>(seconds * data.rate);
    if (file)
        ov_pcm_seek(&file->file, static_cast<ogg_int64_t>(frame));
    else
        next = std::min(frame * data.channels, data.samples.size());
}
