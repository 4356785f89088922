/*
 * Makes sounds and keeps them by name in a table that nothing is ever taken out of. Whether made
 * by code or packaged, a sound is first a constant, shared Recording, and Keep then wraps that in
 * a Sound. Assets split this in two: the first step produces the recording, and the function it
 * returns enters it into the table.
 */
#include "engine/sound/Sound.h"

#include "engine/sound/Recording.h"

#include <map>

namespace {

// Kept for the whole run.
auto& Sounds() {
    // Never deleted, so that it outlives all static objects that might still use a sound at exit.
    // Two sounds may share a name; neither replaces the other.
    static auto& sounds = *new std::multimap<std::string, std::unique_ptr<Sound>, std::less<>>;
    return sounds;
}

Asset AssetOf(std::string name, std::function<Recording::Made()> load) {
    // The name is kept already, so both steps do nothing.
    if (Sound::Named(name)) return {std::move(name), [] { return [] {}; }};
    return {std::move(name), [load = std::move(load)]() -> std::function<void()> {
                // load() runs here, while the inner function is being made; only Keep is left for
                // the second step.
                return [recording = load()] {
                    if (recording) Sound::Keep(recording);
                };
            }};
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
    const Recording::Made recording = Recording::Packaged(std::string(path));
    return recording ? Keep(recording) : nullptr;
}

const std::string& Sound::Name() const {
    return recording->name;
}

float Sound::Length() const {
    return static_cast<float>(recording->length);
}

Asset SoundAsset(std::string name, std::function<SoundData()> make) {
    return AssetOf(name, [name, make = std::move(make)] { return Recording::Of(name, make()); });
}

Asset SoundAsset(std::string path) {
    return AssetOf(path, [path] { return Recording::Packaged(path); });
}
