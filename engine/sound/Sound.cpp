#include "engine/sound/Sound.h"

#include "engine/base/Log.h"
#include "engine/base/Resources.h"
#include "engine/sound/Recording.h"

#include <map>

namespace {

// Kept for the whole run.
auto& Sounds() {
    static auto& sounds = *new std::multimap<std::string, std::unique_ptr<Sound>, std::less<>>;
    return sounds;
}

}  // namespace

Sound::Sound(std::shared_ptr<const Recording> recording) : recording(std::move(recording)) {}

Ref<Sound> Sound::Keep(std::shared_ptr<const Recording> recording) {
    const std::string& name = recording->name;
    return Sounds().emplace(name, std::unique_ptr<Sound>(new Sound(recording)))->second.get();
}

Ref<Sound> Sound::Make(std::string name, SoundData data) {
    return Keep(Recording::Of(std::move(name), std::move(data)));
}

Ref<Sound> Sound::Named(std::string_view name) {
    const auto found = Sounds().find(name);
    return found == Sounds().end() ? nullptr : found->second.get();
}

Ref<Sound> Sound::Packaged(std::string_view path) {
    if (const Ref<Sound> known = Named(path)) return known;

    auto file = Resources::Bytes(path);
    if (!file) return nullptr;
    const auto recording = Recording::OfFile(std::string(path), std::move(*file));
    if (!recording) {
        Log::Warning("[Sound] " + std::string(path) + " is no Ogg Vorbis file");
        return nullptr;
    }
    return Keep(recording);
}

const std::string& Sound::Name() const {
    return recording->name;
}

float Sound::Length() const {
    return static_cast<float>(recording->length);
}

Asset SoundAsset(std::string name, std::function<SoundData()> make) {
    if (Sound::Named(name)) return {std::move(name), [] { return [] {}; }};
    return {name, [name, make = std::move(make)]() -> std::function<void()> {
                auto data = std::make_shared<SoundData>(make());
                return [name, data] { Sound::Make(name, std::move(*data)); };
            }};
}
