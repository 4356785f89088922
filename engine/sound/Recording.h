#pragma once

#include "engine/sound/Sound.h"

#include <span>

// What a sound consists of. The game and the sound thread share it, so it never changes.
struct Recording {
    std::string name;
    SoundData data;
    std::vector<uint8_t> vorbis;  // a long piece: it is unpacked while it plays, and data is empty
    double length = 0;            // seconds

    using Made = std::shared_ptr<const Recording>;
    static Made Of(std::string name, SoundData data);
    static Made Packaged(std::string path);  // none if it is missing or no Ogg Vorbis file
};

// Plays a recording from some second on, piece by piece.
class RecordingReader {
public:
    explicit RecordingReader(std::shared_ptr<const Recording> recording, double start = 0);
    ~RecordingReader();

    // The next samples, of all channels together. They are fewer only at the end, which a loop
    // does not have.
    std::vector<int16_t> Read(size_t count, bool loop = false);

private:
    size_t ReadSome(std::span<int16_t> to);
    void Seek(double seconds);

    std::shared_ptr<const Recording> recording;
    std::unique_ptr<struct VorbisFile> file;  // none for a short sound
    size_t next = 0;                          // sample of a short sound
};
