#pragma once

#include "engine/objects/Ref.h"
#include "engine/scenes/Scenes.h"

#include <memory>

// Samples made by code.
struct SoundData {
    int rate = 44'100;
    int channels = 1;  // or 2: left and right by turns
    std::vector<int16_t> samples;
};

struct Recording;

// A piece of sound, made by code or packaged.
class Sound : public Target {
public:
    static Ref<Sound> Make(std::string name, SoundData data);
    static Ref<Sound> Packaged(std::string_view path);  // "Sounds/Click"; none if there is none
    static Ref<Sound> Named(std::string_view name);

    const std::string& Name() const;
    float Length() const;  // seconds

    // For the engine: what it consists of.
    static Ref<Sound> Keep(std::shared_ptr<const Recording> recording);
    const std::shared_ptr<const Recording>& Content() const { return recording; }

private:
    explicit Sound(std::shared_ptr<const Recording> recording);

    std::shared_ptr<const Recording> recording;
};

// For a scene's table: the sound is made or loaded on a worker thread while frames go on.
Asset SoundAsset(std::string name, std::function<SoundData()> make);
Asset SoundAsset(std::string path);
