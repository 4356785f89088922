#pragma once

#include "engine/base/Event.h"
#include "engine/drawing/Material.h"
#include "engine/objects/Object.h"

#include <array>
#include <functional>
#include <memory>
#include <optional>

// A drop, a spark or a puff of smoke.
struct Particle {
    float3 place{0};          // in the world
    float3 velocity{0};       // metres a second
    float age = 0, life = 1;  // seconds
    float size = 0.1f;        // metres
    float turn = 0;           // degrees, as seen by the viewer
    Colour colour{1, 1, 1, 1};
};

// Particles of one kind, in one draw call. They are emitted by rate, by Emit, or both.
//
// What the card can work out by itself is never sent again: it gets each particle once, at birth,
// and moves, turns and fades it. So a frame costs only what is born in it.
class Particles : public Component {
public:
    template <class T> struct Range { T from{}, to{}; };

    // `material` is of the kind "particle". With more than `most` alive, the oldest go first.
    Particles(Ref<Material> material, size_t most) : material(material) { SetMost(most); }
    ~Particles() override;

    // ---- Birth ----
    float perSecond = 0;
    float3 box{0};  // they begin anywhere in a box of this size around the object
    Range<float3> velocity;
    bool turned = false;  // box and velocity turn with the object, as those of a nozzle or a pipe
    Range<float> life{1, 1}, size{0.1f, 0.1f}, turn;
    Colour colour{1, 1, 1, 1};
    std::function<void(Particle&)> onBirth;  // may change each newborn, or end it with life 0

    // ---- Life, the same for all. To be set before the first one is born. ----
    float3 pull{0};  // such as Gravity, or upwards for smoke
    float drag = 0;  // the share of its speed that it loses in a second, at first
    // How its size and colour change from birth, at 0, to its end, at 1.
    struct Moment {
        float at = 0, size = 1;
        Colour colour{1, 1, 1, 1};
    };
    std::array<Moment, 4> moments{Moment{0}, Moment{1}, Moment{1}, Moment{1}};
    bool realTime = false;  // goes on while the game is paused

    // ---- Look ----
    enum class Facing { Viewer, Speed, Ground } facing = Facing::Viewer;
    float streak = 0;  // facing Speed, it is as long as the way it flies in so many seconds
    float wide = 1;    // times as wide as high
    float spin = 0;    // each turns by up to so many degrees a second, one way or the other
    float sway = 0;    // metres by which the air has blown it aside at its end; Each leaves it out

    static constexpr float3 Gravity{0, -9.81f, 0};

    void Emit(const Particle& particle);
    void Clear();
    void SetMost(size_t count);  // lets all go if it is another number
    size_t Count() const;        // alive now

    // Shows each living particle as it is now. What `look` changes in it holds from now on.
    void Each(const std::function<void(Particle&)>& look);

    void OnLate(float) override;
    void OnDisable() override;

private:
    friend struct ParticlesOnCard;

    // As it was at one moment; all later ones follow from it.
    struct Kept {
        Particle then;
        float moment = 0;
    };
    Particle Now(const Kept& kept) const;
    void EmitByRate(float seconds);
    void TurnClockBack();
    void Show();

    Ref<Material> material;
    std::vector<Kept> all;  // a ring: each newborn takes the place of the oldest
    size_t next = 0;
    float now = 0, due = 0, lastEnd = 0;
    std::optional<float3> lastPlace;     // of the object, a frame ago
    std::vector<Range<size_t>> changed;  // slots, since the last picture
    std::shared_ptr<struct ParticlesOnCard> onCard;
    Subscription closing;
};
