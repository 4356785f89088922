#include "app/sound/CorvaAudio.h"

#include "app/sound/CarWashMusic.h"
#include "engine/base/Percent.h"
#include "engine/base/Preferences.h"
#include "engine/base/Round.h"
#include "engine/scenes/Scenes.h"
#include "engine/sound/Sounds.h"

#include <algorithm>

namespace {

// The scene's ambience with the volume that it was made with. It stays known while it lives: read
// anew after a second scene is loaded beside it, the volume in force would be taken for the
// original one.
struct {
    Ref<SoundSource> source;
    float volume = 0;
} ambience;

void FindAmbience() {
    const Object* object = FindObject("CV_Ambience");
    SoundSource* source = object ? object->Get<SoundSource>() : nullptr;
    if (source && ambience.source != source) ambience = {source, source->volume};
}

}  // namespace

float CorvaAudio::Get(std::string_view key) {
    return Preferences::GetFloat(key, 1);
}

void CorvaAudio::Step(std::string_view key, int direction) {
    const auto tenths = HalfEven<int>((0.1f * static_cast<float>(direction) + Get(key)) * 10);
    Preferences::SetFloat(key, static_cast<float>(std::clamp(tenths, 0, 10)) / 10);
    Preferences::Save();
    Apply();
}

std::string CorvaAudio::Pct(std::string_view key) {
    return PercentText(HalfEven<int>(Get(key) * 100));
}

void CorvaAudio::Apply() {
    Sounds::SetVolume(Master());
    CarWashMusic::Mul = Music();
    if (!ambience.source) FindAmbience();
    if (ambience.source) ambience.source->volume = ambience.volume * Ambience();
}

void CorvaAudio::Init() {
    static Subscription loads;
    loads = Scenes::OnLoaded.Listen([](Scene&, LoadMode) {
        FindAmbience();
        Apply();
    });
    Apply();
}
