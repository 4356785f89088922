#include "engine/particles/Particles.h"

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/particles/ParticlesOnCard.h"

#include <cstring>

namespace {

// Seconds are counted in floats, which grow coarse: after an hour the drops would tremble.
constexpr float LongestClock = 300;

constexpr float FastestEmitter = 40;  // metres a second

float Any(const Particles::Range<float>& range) {
    return Random::Float(range.from, range.to);
}
float3 Any(const Particles::Range<float3>& range) {
    const float3 share(Random::Float(), Random::Float(), Random::Float());
    return range.from + (range.to - range.from) * share;
}

}  // namespace

Particles::~Particles() = default;

void Particles::SetMost(size_t count) {
    if (count == all.size()) return;
    all.assign(count, {.then = {.life = 0}});
    onCard.reset();
    changed.clear();
    next = 0;
}

void Particles::Clear() {
    const size_t count = all.size();
    SetMost(0);
    SetMost(count);
}

void Particles::Emit(const Particle& particle) {
    if (all.empty() || particle.life <= 0) return;
    all[next] = {particle, now};
    lastEnd = std::max(lastEnd, now + particle.life - particle.age);
    if (changed.empty() || changed.back().to != next) changed.push_back({next, next});
    ++changed.back().to;
    next = (next + 1) % all.size();
}

// The card does the same in Particle.glsl.
Particle Particles::Now(const Kept& kept) const {
    const float passed = now - kept.moment, slowing = std::max(drag, 0.01f);
    const float left = std::exp(-slowing * passed), way = (1 - left) / slowing;
    Particle particle = kept.then;
    particle.age += passed;
    particle.place += kept.then.velocity * way + pull * ((passed - way) / slowing);
    particle.velocity = kept.then.velocity * left + pull * way;
    return particle;
}

size_t Particles::Count() const {
    return std::ranges::count_if(
        all, [&](const Kept& each) { return each.then.age + now - each.moment < each.then.life; });
}

void Particles::Each(const std::function<void(Particle&)>& look) {
    for (Kept& each : all) {
        Particle particle = Now(each);
        if (particle.age >= particle.life) continue;
        const Particle before = particle;
        look(particle);
        if (std::memcmp(&particle, &before, sizeof particle) == 0) continue;
        each = {particle, now};
        lastEnd = std::max(lastEnd, now + particle.life - particle.age);
        changed = {{0, all.size()}};
    }
}

void Particles::EmitByRate(float seconds) {
    due += perSecond * seconds;
    // After a long frame only those still alive would be seen.
    due = std::min(due, float(all.size()));
    const quat turn = turned ? Owner().Rotation() : quat(1, 0, 0, 0);
    const float3 place = Owner().Position();
    float3 way = place - std::exchange(lastPlace, place).value_or(place);
    if (glm::length(way) > FastestEmitter * seconds) way = float3(0);  // it was put elsewhere
    for (; due >= 1; --due) {
        // Born at any moment of the frame, or they would fall in sheets.
        const float early = Random::Float();
        Particle particle{
            .place = place - way * early + turn * Any({-box / 2.0f, box / 2.0f}),
            .velocity = turn * Any(velocity),
            .life = Any(life),
            .size = Any(size),
            .turn = Any(this->turn),
            .colour = colour,
        };
        if (onBirth) onBirth(particle);
        particle.place += particle.velocity * (early * seconds);
        particle.age += early * seconds;
        Emit(particle);
    }
}

void Particles::TurnClockBack() {
    for (Kept& each : all)
        each.moment -= now;
    lastEnd -= now;
    now = 0;
    changed = {{0, all.size()}};
}

void Particles::OnLate(float) {
    const float seconds = realTime ? Clock::RealFrameTime() : Clock::FrameTime();
    now += seconds;
    if (now > LongestClock) TurnClockBack();
    EmitByRate(seconds);

    if (Card::Opened() && (onCard || now < lastEnd)) Show();
    changed.clear();
}

void Particles::Show() {
    if (!onCard) {
        onCard = std::make_shared<ParticlesOnCard>(*this, material);
        closing = Card::LetGo.Listen([this] { onCard.reset(); });
        changed = {{0, all.size()}};
    }
    onCard->Send(*this);
}

void Particles::OnDisable() {
    lastPlace.reset();
    onCard.reset();
}
