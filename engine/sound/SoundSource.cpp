/*
 * Keeps account of what each source plays and turns it into a list of voices. Late in each frame
 * GoOn moves the positions on, then Hear drops what has ended, works out loudness and direction,
 * and hands the voices to Sounds. Play, Pause and Stop only change the account, so they are heard
 * with the next Hear. Clearing the world empties the account.
 */
#include "engine/sound/SoundSource.h"

#include "engine/base/Clock.h"
#include "engine/sound/Sounds.h"
#include "engine/sound/Voice.h"

#include <cmath>

namespace {

// The device is a little late: it has this long to play a sound's end before the sound is dropped.
constexpr double Tail = 0.5;

// The game keeps its own account of what plays, so that nothing depends on a device.
struct Played {
    // Set to null to end the entry; the next Hear removes it.
    Ref<SoundSource> source;
    bool once = false;
    float ownVolume = 1;
    Voice voice;
    bool begun = false;  // its first frame is over

    bool Over() const { return !voice.loop && voice.position >= voice.recording->length; }
};

struct Ear {
    float3 place{0};
    quat rotation{1, 0, 0, 0};
};

struct State {
    std::vector<Played> played;
    Ear ear;
    bool minimised = false;
    int lastVoice = 0;
};
State now;

std::vector<SoundListener*> listeners;  // those that are on

void Begin(SoundSource& source, const Ref<Sound>& sound, double position, bool once, float volume) {
    // A length of 0 would also make the position of a loop NaN in GoOn.
    if (!sound || sound->Length() <= 0) return;
    // Each start gets a new id, by which the device tells voices apart. Whether a voice is placed
    // is settled here; Update does not change it.
    const Voice voice{.id = ++now.lastVoice,
        .recording = sound->Content(),
        .position = position,
        .loop = source.loop && !once,
        .placed = source.inSpace > 0};
    now.played.push_back({source, once, volume, voice});
}

// What the source plays itself, apart from what it plays once.
Played* OwnOf(const SoundSource& source) {
    // There is at most one, because Play detaches the old one before it begins another. One that
    // is over does not count, even while it waits to be dropped.
    const auto own = std::ranges::find_if(now.played,
        [&](const Played& each) { return each.source == &source && !each.once && !each.Over(); });
    return own == now.played.end() ? nullptr : &*own;
}

bool Rests(const SoundSource& source) {
    return now.minimised || (Sounds::Paused() && !source.ignoresPause);
}

void GoOn(Played& each) {
    if (!each.source || Rests(*each.source)) return;
    Voice& voice = each.voice;
    // The pitch is the one that the last Update stored: a second at pitch 0.5 moves the position
    // by half a second.
    if (each.begun) voice.position += Clock::RealFrameTime() * voice.pitch;
    // With a length of 2, position 6.5 becomes 0.5.
    if (voice.loop) voice.position = std::fmod(voice.position, voice.recording->length);
    each.begun = true;
}

bool Dropped(const Played& each) {
    return !each.source || !each.source->Working() ||
           each.voice.position > each.voice.recording->length + Tail;
}

float FallOff(const SoundSource& source, float distance) {
    // Keeps the division below from dividing by zero.
    const float nearest = std::max(source.nearest, 0.01f);
    if (source.fall == SoundSource::Fall::Linear) {
        // With nearest 10 and farthest 110, a distance of 60 gives 50 / 100 = 0.5.
        return Clamp01((source.farthest - distance) / std::max(source.farthest - nearest, 0.01f));
    }
    // With nearest 10, a distance of 40 gives 0.25. Nearer than nearest it stays 1, and beyond
    // farthest it falls no further.
    return nearest / std::max(std::min(distance, source.farthest), nearest);
}

void Update(Played& each) {
    const SoundSource& source = *each.source;
    Voice& voice = each.voice;
    voice.loop = source.loop && !each.once;
    voice.pitch = source.pitch;
    voice.volume = source.volume * each.ownVolume * Sounds::Loudness(source.group);
    if (!voice.placed) return;

    // Turned into the ear's own axes, so that x is to its right however it is rotated.
    const float3 way = glm::inverse(now.ear.rotation) * (source.Owner().Position() - now.ear.place);
    // With inSpace 0.5, a sound too far away to be heard still keeps half its volume.
    voice.volume *= Blend(1.0f, FallOff(source, glm::length(way)), source.inSpace);
    voice.direction = Blend(float3(0, 0, 1), Unit(way), source.inSpace);
}

void Hear() {
    // Comes first, since Update and Rests need a source that is there.
    std::erase_if(now.played, Dropped);
    if (!listeners.empty()) {
        const Object& object = listeners.front()->Owner();
        now.ear = {object.Position(), object.Rotation()};
    }
    std::vector<Voice> heard;
    for (Played& each : now.played) {
        Update(each);
        // A resting voice stays in the account with its id and position, and so goes on later from
        // where it was.
        if (!Rests(*each.source)) heard.push_back(each.voice);
    }
    Sounds::SetHeard(std::move(heard));
}

// No frames come while the game is minimised, so what is heard changes here.
void SetMinimised(bool minimised) {
    if (now.minimised == minimised) return;  // another source has heard it first
    now.minimised = minimised;
    Hear();
}

const Subscription frames = World::At(Phase::Late).Listen([] {
    std::ranges::for_each(now.played, GoOn);
    Hear();
});
const Subscription clears = World::OnClear().Listen([] { now = {}; });

}  // namespace

void SoundSource::Play() {
    // Used up by this start: the next Play begins at 0 unless Pause or SetPosition sets it again.
    const float start = std::exchange(begin, 0.0f);
    if (Played* own = OwnOf(*this)) own->source = nullptr;
    Begin(*this, sound, start, false, 1);
}

void SoundSource::PlayOnce(Ref<Sound> once, float itsVolume) {
    Begin(*this, once, 0, true, itsVolume);
}

void SoundSource::Pause() {
    // Read before the entry is detached, since Position would not find it afterwards. A second
    // Pause keeps the same value.
    begin = Position();
    if (Played* own = OwnOf(*this)) own->source = nullptr;
}

void SoundSource::Stop() {
    begin = 0;
    // Unlike Pause, this also ends what was played once.
    for (Played& each : now.played) {
        if (each.source == this) each.source = nullptr;
    }
}

bool SoundSource::Playing() const {
    return std::ranges::any_of(
        now.played, [this](const Played& each) { return each.source == this && !each.Over(); });
}

float SoundSource::Position() const {
    const Played* own = OwnOf(*this);
    return own ? static_cast<float>(own->voice.position) : begin;
}

void SoundSource::SetPosition(float seconds) {
    if (Played* own = OwnOf(*this)) {
        // A new id makes the device start a new voice at the new position while the old one fades
        // out.
        own->voice.id = ++now.lastVoice;
        own->voice.position = seconds;
    } else {
        begin = seconds;
    }
}

void SoundSource::OnEnable() {
    if (playOnCreate) Play();
}

void SoundSource::OnPause() {
    SetMinimised(true);
}

void SoundSource::OnResume() {
    SetMinimised(false);
}

void SoundListener::OnEnable() {
    listeners.push_back(this);
}

void SoundListener::OnDisable() {
    std::erase(listeners, this);
}
